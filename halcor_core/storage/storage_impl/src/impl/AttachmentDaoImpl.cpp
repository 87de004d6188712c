/*
 * Stores attachments in the table ATTACHMENT and reads them back. Writing and reading both depend
 * on the column order of CREATE TABLE: one helper binds the ten values in that order, the other
 * takes them from a row in the same order. Each attachment belongs to a message and a room, and
 * its user is known only through the message. The DAO keeps nothing in memory, so each answer
 * comes from the database.
 */
#include "AttachmentDaoImpl.h"

#include "AttachmentSet.h"
#include "CsvUtil.h"
#include "EntityType.h"
#include "SelectLastModified.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// Each next call moves on by one column, so these lines must keep the order of the table. They
// aren't written as arguments of the constructor because C++ doesn't fix the order in which
// arguments are evaluated.
Attachment attachmentFromRow(SQLiteStatementWrapper* row) {
    const qint64 attachmentId = row->nextInt64();
    const qint64 textMessageId = row->nextInt64();
    const qint64 roomId = row->nextInt64();
    const auto attachmentState = AttachmentState::fromInt(row->nextInt32());
    const QString fileName = row->nextString();
    const qint64 fileSize = row->nextInt64();
    const QByteArray fileChecksum = row->nextByteArray();
    const auto properties = AttachmentProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return Attachment(attachmentId, textMessageId, roomId, attachmentState, fileName, fileSize, fileChecksum,
                      properties, createdUtcMillis, lastModifiedUtcMillis);
}

// Serves both INSERT and UPDATE. A new column must be added here, in attachmentFromRow, in CREATE
// TABLE and in both statements, at the same position.
void execWithColumns(DaoImplNeeds* needs, SqlText sql, const Attachment& attachment) {
    needs->exec(sql, attachment.attachmentId(), attachment.textMessageId(), attachment.roomId(),
                attachment.attachmentState().value(), attachment.fileName(), attachment.fileSize(),
                attachment.fileChecksum(), attachment.properties().toByteArray(),
                attachment.createdUtcMillis(), attachment.lastModifiedUtcMillis());
}

} // namespace

// The tables TEXT_MESSAGE and ROOM come first, as this one refers to them. The keys don't cascade:
// while an attachment exists, its message and its room can't be deleted. A table that already
// exists is left as it is, so a change to this text doesn't reach older files.
AttachmentDaoImpl::AttachmentDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS ATTACHMENT (ATTACHMENT_ID INTEGER PRIMARY KEY, "
        "TEXT_MESSAGE_ID INTEGER NOT NULL, ROOM_ID INTEGER NOT NULL, ATTACHMENT_STATE INTEGER NOT NULL, "
        "FILE_NAME TEXT, FILE_SIZE INTEGER NOT NULL, FILE_CHECKSUM BLOB, PROPERTIES BLOB, "
        "CREATED_UTC_MILLIS INTEGER NOT NULL, LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL, "
        "FOREIGN KEY (TEXT_MESSAGE_ID) REFERENCES TEXT_MESSAGE (TEXT_MESSAGE_ID), "
        "FOREIGN KEY (ROOM_ID) REFERENCES ROOM (ROOM_ID))"_s);
    // Besides the queries below, these indexes serve SQLite when a message or room is deleted and
    // it has to look for attachments that still refer to it.
    m_needs->createIndexesIfNotExists(u"ATTACHMENT"_s, {u"TEXT_MESSAGE_ID"_s, u"ROOM_ID"_s});
}

qint64 AttachmentDaoImpl::nextAttachmentId() {
    return m_needs->nextEntityId(EntityType::Attachment);
}

// A plain INSERT, so an id that is already taken violates the primary key and doesn't replace the
// row.
void AttachmentDaoImpl::insertAttachment(const Attachment& attachment) {
    execWithColumns(m_needs,
                    "INSERT INTO ATTACHMENT (ATTACHMENT_ID, TEXT_MESSAGE_ID, ROOM_ID, ATTACHMENT_STATE, "
                    "FILE_NAME, FILE_SIZE, FILE_CHECKSUM, PROPERTIES, CREATED_UTC_MILLIS, "
                    "LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    attachment);
}

void AttachmentDaoImpl::updateAttachment(const Attachment& attachment) {
    // The numbered placeholders let the id come first among the values and last in the statement:
    // ?1 is the attachment id, ?2 the message, up to ?10 for the modification time. An id that
    // isn't stored matches no row.
    execWithColumns(m_needs,
                    "UPDATE ATTACHMENT SET TEXT_MESSAGE_ID = ?2, ROOM_ID = ?3, ATTACHMENT_STATE = ?4, "
                    "FILE_NAME = ?5, FILE_SIZE = ?6, FILE_CHECKSUM = ?7, PROPERTIES = ?8, "
                    "CREATED_UTC_MILLIS = ?9, LAST_MODIFIED_UTC_MILLIS = ?10 WHERE ATTACHMENT_ID = ?1",
                    attachment);
}

void AttachmentDaoImpl::deleteAttachmentByAttachmentId(qint64 attachmentId) {
    m_needs->exec("DELETE FROM ATTACHMENT WHERE ATTACHMENT_ID = ?", attachmentId);
}

// Has to come before the deletion of the room itself, which the foreign key would otherwise
// refuse.
void AttachmentDaoImpl::deleteAttachmentsByRoomId(qint64 roomId) {
    m_needs->exec("DELETE FROM ATTACHMENT WHERE ROOM_ID = ?", roomId);
}

// The id is the primary key, so there is at most one row. The columns of SELECT * come in the
// order that attachmentFromRow expects.
Attachment AttachmentDaoImpl::findAttachmentByAttachmentId(qint64 attachmentId) {
    return m_needs->find("SELECT * FROM ATTACHMENT WHERE ATTACHMENT_ID = ?", attachmentFromRow, attachmentId);
}

AttachmentSet AttachmentDaoImpl::selectAttachmentsByTextMessageId(qint64 textMessageId) {
    return m_needs->select<AttachmentSet>(
        "SELECT * FROM ATTACHMENT WHERE TEXT_MESSAGE_ID = ? ORDER BY ATTACHMENT_ID ASC", attachmentFromRow,
        textMessageId);
}

// The number of ids varies, so they are written into the statement instead of being bound. They
// are integers, so nothing in them needs quoting. Ids that aren't stored are simply missing in the
// result, and an empty IN list is valid in SQLite and matches nothing.
AttachmentSet AttachmentDaoImpl::selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) {
    return m_needs->selectOnce<AttachmentSet>(
        "SELECT * FROM ATTACHMENT WHERE ATTACHMENT_ID IN (%1) ORDER BY ATTACHMENT_ID ASC"_L1.arg(
            CsvUtil::toCsv(attachmentIds.list(), 10)),
        attachmentFromRow);
}

// Reads two columns instead of whole attachments, for a comparison of what has changed.
EntityIdToLastModifiedMap AttachmentDaoImpl::attachmentIdToLastModifiedMap(qint64 roomId) {
    return selectLastModified(m_needs,
                              "SELECT ATTACHMENT_ID, LAST_MODIFIED_UTC_MILLIS FROM ATTACHMENT "
                              "WHERE ROOM_ID = ? ORDER BY ATTACHMENT_ID ASC",
                              roomId);
}

// Both ends belong to the range: from 5 to 9 includes attachments 5 and 9. When the first is
// greater than the last, no row matches.
EntityIdToLastModifiedMap AttachmentDaoImpl::attachmentIdToLastModifiedMap(qint64 roomId,
                                                                           const EntityIdRange& range) {
    return selectLastModified(
        m_needs,
        "SELECT ATTACHMENT_ID, LAST_MODIFIED_UTC_MILLIS FROM ATTACHMENT "
        "WHERE ROOM_ID = ? AND ? <= ATTACHMENT_ID AND ATTACHMENT_ID <= ? ORDER BY ATTACHMENT_ID ASC",
        roomId, range.fromEntityId(), range.toEntityId());
}

// With a single column, nextInt64 itself serves as the function that reads a row. ATTACHMENT_STATE
// isn't among the columns indexed above.
FlatSet<qint64> AttachmentDaoImpl::attachmentIdsByState(const AttachmentState& state) {
    return m_needs->select<FlatSet<qint64>>(
        "SELECT ATTACHMENT_ID FROM ATTACHMENT WHERE ATTACHMENT_STATE = ? ORDER BY ATTACHMENT_ID ASC",
        &SQLiteStatementWrapper::nextInt64, state.value());
}

// The table has no column for the user, so the attachments are found through the messages that the
// user wrote.
FlatSet<qint64> AttachmentDaoImpl::attachmentIdsByUserId(qint64 userId) {
    return m_needs->select<FlatSet<qint64>>(
        "SELECT ATTACHMENT_ID FROM ATTACHMENT WHERE TEXT_MESSAGE_ID IN "
        "(SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE USER_ID = ?) ORDER BY ATTACHMENT_ID ASC",
        &SQLiteStatementWrapper::nextInt64, userId);
}

// Must run before the message is deleted, for the same reason as with rooms.
void AttachmentDaoImpl::deleteAttachmentsByTextMessageId(qint64 textMessageId) {
    m_needs->exec("DELETE FROM ATTACHMENT WHERE TEXT_MESSAGE_ID = ?", textMessageId);
}

// Finds the attachments through the user's messages, so it must run while those messages still
// exist.
void AttachmentDaoImpl::deleteAttachmentsByUserId(qint64 userId) {
    m_needs->exec("DELETE FROM ATTACHMENT WHERE TEXT_MESSAGE_ID IN "
                  "(SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE USER_ID = ?)",
                  userId);
}

// Only ids and modification times go into the checksum, so a change that leaves
// LAST_MODIFIED_UTC_MILLIS as it was isn't noticed. The times of the whole room are read again on
// each call, whatever the page size.
QByteArray AttachmentDaoImpl::attachmentSummaryChecksum(qint64 roomId, int pageSize) {
    return attachmentIdToLastModifiedMap(roomId).paginate(pageSize).calculateChecksum();
}

qint64 AttachmentDaoImpl::attachmentCount() {
    // COUNT gives a row for an empty table too, with the value 0.
    return m_needs->number("SELECT COUNT (*) FROM ATTACHMENT", 0);
}

} // namespace storage_impl
