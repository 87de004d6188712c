/*
 * Keeps text messages in the SQLite table TEXT_MESSAGE and answers queries about them, from single
 * messages to pages, charts and unread summaries. Inserts and full updates go through
 * execWithColumns, and SELECT * queries through textMessageFromRow, so these depend on the columns
 * of the table that the constructor creates. Read marks have no column of their own but sit in the
 * PROPERTIES blob, so finding unread messages means looking into that blob row by row. A larger id
 * counts as newer: paging and the queries for a last message order by TEXT_MESSAGE_ID, not by
 * creation time.
 */
#include "TextMessageDaoImpl.h"

#include "CsvUtil.h"
#include "DiscussionChart.h"
#include "EntityType.h"
#include "IssueChart.h"
#include "IssueFilter.h"
#include "SelectLastModified.h"
#include "TextMessageSet.h"
#include "TimeRange.h"
#include "UnreadTextMessagesSummary.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// Each next call takes the following column, so the order here must be that of CREATE TABLE, which
// SELECT * follows. The values go into locals first because C++ does not fix the order in which
// constructor arguments in parentheses are evaluated.
TextMessage textMessageFromRow(SQLiteStatementWrapper* row) {
    const qint64 textMessageId = row->nextInt64();
    const qint64 userId = row->nextInt64();
    const qint64 roomId = row->nextInt64();
    const qint64 parentTextMessageId = row->nextInt64();
    const auto textMessageType = TextMessageType::fromInt(row->nextInt32());
    const auto textMarkupType = TextMarkupType::fromInt(row->nextInt32());
    const QString text = row->nextString();
    const auto properties = TextMessageProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return TextMessage(textMessageId, userId, roomId, parentTextMessageId, textMessageType, textMarkupType,
                       text, properties, createdUtcMillis, lastModifiedUtcMillis);
}

// INSERT and UPDATE get the same ten values, id first. INSERT takes them by position, while UPDATE
// numbers them ?1 to ?10 because it needs the id at its end, in the WHERE clause. A new column has
// to be added here, in both statements, in CREATE TABLE and in textMessageFromRow.
void execWithColumns(DaoImplNeeds* needs, SqlText sql, const TextMessage& message) {
    needs->exec(sql, message.textMessageId(), message.userId(), message.roomId(),
                message.parentTextMessageId(), message.textMessageType().value(),
                message.textMarkupType().value(), message.text().toUtf8(), message.properties().toByteArray(),
                message.createdUtcMillis(), message.lastModifiedUtcMillis());
}

// To get the newest messages, a query must sort descending, so that LIMIT cuts off the old ones.
// This turns the result back to ascending ids. The list is a parameter by value, so reversing it
// in place does not touch the caller's.
TextMessageSet reversed(QList<TextMessage> newestFirst) {
    std::reverse(newestFirst.begin(), newestFirst.end());
    return TextMessageSet(newestFirst);
}

} // namespace

TextMessageDaoImpl::TextMessageDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    // An existing table is left as it is, even if its columns differ from these. The parent id has
    // no foreign key, so SQLite itself accepts a reply whose parent is gone, and 0 for no parent.
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS TEXT_MESSAGE (TEXT_MESSAGE_ID INTEGER PRIMARY KEY, "
        "USER_ID INTEGER NOT NULL, ROOM_ID INTEGER NOT NULL, PARENT_TEXT_MESSAGE_ID INTEGER NOT NULL, "
        "TEXT_MESSAGE_TYPE INTEGER NOT NULL, TEXT_MARKUP_TYPE INTEGER NOT NULL, TEXT_MESSAGE_TEXT TEXT, "
        "PROPERTIES BLOB, CREATED_UTC_MILLIS INTEGER NOT NULL, LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL, "
        "FOREIGN KEY (USER_ID) REFERENCES USER (USER_ID), FOREIGN KEY (ROOM_ID) REFERENCES ROOM (ROOM_ID))"_s);
    // SQLite ends every index entry with the row id, which is TEXT_MESSAGE_ID here, being the
    // INTEGER PRIMARY KEY.
    m_needs->createIndexesIfNotExists(u"TEXT_MESSAGE"_s, {u"USER_ID"_s, u"ROOM_ID"_s});
}

qint64 TextMessageDaoImpl::nextTextMessageId() {
    // The insert does not make up an id. The message must already carry one when it gets there,
    // and an id that is taken violates the primary key.
    return m_needs->nextEntityId(EntityType::TextMessage);
}

void TextMessageDaoImpl::insertTextMessage(const TextMessage& message) {
    execWithColumns(m_needs,
                    "INSERT INTO TEXT_MESSAGE (TEXT_MESSAGE_ID, USER_ID, ROOM_ID, PARENT_TEXT_MESSAGE_ID, "
                    "TEXT_MESSAGE_TYPE, TEXT_MARKUP_TYPE, TEXT_MESSAGE_TEXT, PROPERTIES, CREATED_UTC_MILLIS, "
                    "LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    message);
}

void TextMessageDaoImpl::updateTextMessage(const TextMessage& message) {
    execWithColumns(m_needs,
                    "UPDATE TEXT_MESSAGE SET USER_ID = ?2, ROOM_ID = ?3, PARENT_TEXT_MESSAGE_ID = ?4, "
                    "TEXT_MESSAGE_TYPE = ?5, TEXT_MARKUP_TYPE = ?6, TEXT_MESSAGE_TEXT = ?7, PROPERTIES = ?8, "
                    "CREATED_UTC_MILLIS = ?9, LAST_MODIFIED_UTC_MILLIS = ?10 WHERE TEXT_MESSAGE_ID = ?1",
                    message);
}

// Removes this row alone. Replies keep the deleted id as their parent, and discussionChartByRoomId
// still lists them under it.
void TextMessageDaoImpl::deleteTextMessageByTextMessageId(qint64 textMessageId) {
    m_needs->exec("DELETE FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID = ?", textMessageId);
}

void TextMessageDaoImpl::deleteTextMessagesByUserId(qint64 userId) {
    m_needs->exec("DELETE FROM TEXT_MESSAGE WHERE USER_ID = ?", userId);
}

void TextMessageDaoImpl::deleteTextMessagesByRoomId(qint64 roomId) {
    m_needs->exec("DELETE FROM TEXT_MESSAGE WHERE ROOM_ID = ?", roomId);
}

void TextMessageDaoImpl::deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId,
                                                                         const EntityIdRange& range) {
    // Both ends belong to the range: 5 to 8 deletes 5, 6, 7 and 8 as far as they are in this room.
    // Ids in between that belong to other rooms stay.
    m_needs->exec(
        "DELETE FROM TEXT_MESSAGE WHERE ROOM_ID = ? AND TEXT_MESSAGE_ID >= ? AND TEXT_MESSAGE_ID <= ?",
        roomId, range.fromEntityId(), range.toEntityId());
}

TextMessage TextMessageDaoImpl::findTextMessageByTextMessageId(qint64 textMessageId) {
    return m_needs->find("SELECT * FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID = ?", textMessageFromRow,
                         textMessageId);
}

// MAX over no rows is NULL, and a comparison with NULL is never true, so the outer query finds no
// row when the user has written nothing in the room.
TextMessage TextMessageDaoImpl::lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    // The plus sign makes SQLite take the author's index: a room can hold most of the table.
    return m_needs->find("SELECT * FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID = "
                         "(SELECT MAX(TEXT_MESSAGE_ID) FROM TEXT_MESSAGE WHERE USER_ID = ? AND +ROOM_ID = ?)",
                         textMessageFromRow, userId, roomId);
}

TextMessage TextMessageDaoImpl::lastTopLevelTextMessageInRoom(qint64 roomId) {
    // A parent id below 1 marks a message that is not a reply. The last one is that with the
    // highest id, whatever its creation time.
    return m_needs->find("SELECT * FROM TEXT_MESSAGE WHERE ROOM_ID = ? AND PARENT_TEXT_MESSAGE_ID < 1 "
                         "ORDER BY TEXT_MESSAGE_ID DESC LIMIT 1",
                         textMessageFromRow, roomId);
}

TextMessageSet
TextMessageDaoImpl::selectTextMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                  const TextMessageType& type) {
    // The number of rooms varies, so their ids are written into the SQL text instead of being
    // bound. As that text changes with the ids, it goes through selectOnce, unlike the fixed
    // statements. SQLite accepts an empty IN list, which matches nothing.
    return m_needs->selectOnce<TextMessageSet>(
        "SELECT * FROM TEXT_MESSAGE WHERE ROOM_ID IN (%1) AND TEXT_MESSAGE_TYPE = %2 ORDER BY TEXT_MESSAGE_ID ASC"_L1
            .arg(CsvUtil::toCsv(roomIds.list(), 10), QString::number(type.value())),
        textMessageFromRow);
}

IssueChart TextMessageDaoImpl::issueChart(const IssueFilter& filter) {
    // Without rooms in the filter there is no condition, so all rooms are searched; an empty IN
    // list would find none. The space at the end keeps the condition apart from the ORDER BY that
    // follows it.
    const QString roomCondition =
        filter.roomIds().isEmpty()
            ? QString()
            : "AND ROOM_ID IN (%1) "_L1.arg(CsvUtil::toCsv(filter.roomIds().list(), 10));
    // These four are filled only from issues that pass the filter. A status, room, author or
    // assignee without such an issue does not appear in the chart.
    QHash<IssueStatus, FlatSet<qint64>> issueStatusToIssueIds;
    FlatSet<qint64> roomIds;
    FlatSet<qint64> userIds;
    FlatSet<qint64> assigneeUserIds;
    // SQL narrows the rows down by type and room. The rest of the filter needs the decoded
    // PROPERTIES and is applied to each row below. The columns are fewer than in SELECT *, so
    // textMessageFromRow cannot be used here.
    m_needs->forEachRowOnce(
        "SELECT TEXT_MESSAGE_ID, USER_ID, ROOM_ID, PROPERTIES FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_TYPE = %1 "
        "%2"
        "ORDER BY TEXT_MESSAGE_ID ASC"_L1.arg(QString::number(TextMessageType::Issue), roomCondition),
        [&](SQLiteStatementWrapper* row) {
            const qint64 textMessageId = row->nextInt64();
            const qint64 userId = row->nextInt64();
            const qint64 roomId = row->nextInt64();
            const auto properties = TextMessageProperties::fromByteArray(row->nextByteArray());
            if (!filter.matches(userId, roomId, properties))
                return;
            issueStatusToIssueIds[properties.issueStatus()].insert(textMessageId);
            roomIds.insert(roomId);
            userIds.insert(userId);
            // An issue can have several assignees, so its whole set is merged in. Issues with {3,
            // 5} and {5, 8} give {3, 5, 8}.
            assigneeUserIds.unite(properties.issueAssignees());
        });
    return IssueChart(issueStatusToIssueIds, roomIds, userIds, assigneeUserIds);
}

FlatSet<qint64> TextMessageDaoImpl::selectAllTextMessageIds() {
    return m_needs->select<FlatSet<qint64>>(
        "SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE ORDER BY TEXT_MESSAGE_ID ASC",
        &SQLiteStatementWrapper::nextInt64);
}

FlatSet<qint64> TextMessageDaoImpl::selectTextMessageIdsByUserId(qint64 userId) {
    return m_needs->select<FlatSet<qint64>>(
        "SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE USER_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
        &SQLiteStatementWrapper::nextInt64, userId);
}

FlatSet<qint64> TextMessageDaoImpl::selectTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    // The unary plus leaves the value of ROOM_ID unchanged but keeps SQLite from using an index on
    // it, for the same reason as in lastTextMessageByUserIdAndRoomId.
    return m_needs->select<FlatSet<qint64>>("SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE "
                                            "WHERE USER_ID = ? AND +ROOM_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
                                            &SQLiteStatementWrapper::nextInt64, userId, roomId);
}

QMap<qint64, FlatSet<qint64>> TextMessageDaoImpl::roomIdToTextMessageIdsByUserId(qint64 userId) {
    QMap<qint64, FlatSet<qint64>> roomIdToTextMessageIds;
    m_needs->forEachRow(
        "SELECT ROOM_ID, TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE USER_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
        [&roomIdToTextMessageIds](SQLiteStatementWrapper* row) {
            const qint64 roomId = row->nextInt64();
            // The brackets create the set when a room is first met, so rooms in which the user has
            // written nothing have no entry.
            roomIdToTextMessageIds[roomId].insert(row->nextInt64());
        },
        userId);
    return roomIdToTextMessageIds;
}

TextMessageSet TextMessageDaoImpl::selectTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds) {
    // The result is ordered by id, not by the order of the request, and ids without a row are
    // missing from it. A caller must not match the two by position.
    return m_needs->selectOnce<TextMessageSet>(
        "SELECT * FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID IN (%1) ORDER BY TEXT_MESSAGE_ID ASC"_L1.arg(
            CsvUtil::toCsv(textMessageIds.list(), 10)),
        textMessageFromRow);
}

EntityIdToLastModifiedMap TextMessageDaoImpl::textMessageIdToLastModifiedMap(qint64 roomId,
                                                                             const EntityIdRange& range) {
    // Both ends of the range are included. The helper adds each entry at the end of the map, so
    // the query has to return the ids in ascending order.
    return selectLastModified(
        m_needs,
        "SELECT TEXT_MESSAGE_ID, LAST_MODIFIED_UTC_MILLIS FROM TEXT_MESSAGE "
        "WHERE ROOM_ID = ? AND ? <= TEXT_MESSAGE_ID AND TEXT_MESSAGE_ID <= ? ORDER BY TEXT_MESSAGE_ID ASC",
        roomId, range.fromEntityId(), range.toEntityId());
}

EntityIdToLastModifiedMap TextMessageDaoImpl::textMessageIdToLastModifiedMap(qint64 roomId) {
    return selectLastModified(m_needs,
                              "SELECT TEXT_MESSAGE_ID, LAST_MODIFIED_UTC_MILLIS FROM TEXT_MESSAGE "
                              "WHERE ROOM_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
                              roomId);
}

QByteArray TextMessageDaoImpl::textMessageSummaryChecksum(qint64 roomId, int pageSize) {
    // Covers the ids and modification times of the whole room, cut into pages of pageSize. The
    // checksum can match another one only if both used the same page size. Setting read timestamps
    // leaves LAST_MODIFIED_UTC_MILLIS alone and so does not change it.
    return textMessageIdToLastModifiedMap(roomId).paginate(pageSize).calculateChecksum();
}

TextMessageSet TextMessageDaoImpl::selectLatestTextMessagesInRoom(qint64 roomId, qint64 lowerTextMessageId,
                                                                  int count) {
    // With ids 1 to 10 in the room, a lower id of 4 and a count of 3, the query returns 10, 9, 8
    // and the caller gets 8, 9, 10. The lower id itself is excluded. Replies are included, as
    // there is no condition on the parent.
    return reversed(m_needs->select<QList<TextMessage>>(
        "SELECT * FROM TEXT_MESSAGE WHERE ROOM_ID = ? AND TEXT_MESSAGE_ID > ? "
        "ORDER BY TEXT_MESSAGE_ID DESC LIMIT ?",
        textMessageFromRow, roomId, lowerTextMessageId, count));
}

// The inner query finds the messages in an index. Without it, SQLite reads all of the room in search of a
// parent that has few, or none.
TextMessageSet TextMessageDaoImpl::selectPreviousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                                    qint64 upperTextMessageId, int count) {
    // The inner LIMIT picks the ids closest below the upper one, which is itself excluded. IN does
    // not pass on the order of its subquery, so the outer query has to sort again before the list
    // is reversed.
    return reversed(m_needs->select<QList<TextMessage>>(
        "SELECT * FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID IN (SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE "
        "WHERE TEXT_MESSAGE_ID < ? AND ROOM_ID = ? AND PARENT_TEXT_MESSAGE_ID = ? "
        "ORDER BY TEXT_MESSAGE_ID DESC LIMIT ?) ORDER BY TEXT_MESSAGE_ID DESC",
        textMessageFromRow, upperTextMessageId, roomId, parentTextMessageId, count));
}

TextMessageSet TextMessageDaoImpl::selectNextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                                qint64 lowerTextMessageId, int count) {
    // Takes the ids closest above the lower one, which is itself excluded. From 5, 6, 9 and 12
    // with a lower id of 5 and a count of 2 come 6 and 9. They are ascending already, so nothing
    // is reversed.
    return m_needs->select<TextMessageSet>(
        "SELECT * FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID IN (SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE "
        "WHERE TEXT_MESSAGE_ID > ? AND ROOM_ID = ? AND PARENT_TEXT_MESSAGE_ID = ? "
        "ORDER BY TEXT_MESSAGE_ID ASC LIMIT ?) ORDER BY TEXT_MESSAGE_ID ASC",
        textMessageFromRow, lowerTextMessageId, roomId, parentTextMessageId, count);
}

// There are two ways to the same result: one pass over the whole table, or one query for each room
// of the user. Both leave out rooms without unread messages, so the choice affects only the speed.
UnreadTextMessagesSummary TextMessageDaoImpl::unreadTextMessagesSummaryByUserId(qint64 userId) {
    const auto roomIds =
        m_needs->select<FlatSet<qint64>>("SELECT ROOM_ID FROM USER_TO_ROOM_RELATION WHERE USER_ID = ?",
                                         &SQLiteStatementWrapper::nextInt64, userId);
    QMap<qint64, FlatSet<qint64>> roomIdToUnreadIds;
    if (isMuchOfTheTableInRoomsOf(userId)) {
        // PROPERTIES comes first so that a message already read can be dropped before its other
        // columns are fetched. The next calls below must keep to this order.
        m_needs->forEachRow("SELECT PROPERTIES, ROOM_ID, TEXT_MESSAGE_ID FROM TEXT_MESSAGE",
                            [&roomIdToUnreadIds, &roomIds, userId](SQLiteStatementWrapper* row) {
                                if (TextMessageProperties::isReadBy(row->nextByteArrayView(), userId))
                                    return;
                                const qint64 roomId = row->nextInt64();
                                // The scan meets messages of all rooms, so those that the user
                                // does not belong to have to be sorted out here.
                                if (roomIds.contains(roomId))
                                    roomIdToUnreadIds[roomId].insert(row->nextInt64());
                            });
        return UnreadTextMessagesSummary(userId, roomIdToUnreadIds);
    }
    for (const qint64 roomId : roomIds) {
        const FlatSet<qint64> unreadIds = unreadTextMessageIds(roomId, userId);
        // Without this check a fully read room would get an empty set, which the scan above never
        // produces.
        if (!unreadIds.isEmpty())
            roomIdToUnreadIds.insert(roomId, unreadIds);
    }
    return UnreadTextMessagesSummary(userId, roomIdToUnreadIds);
}

// The timestamp is inside a blob, so each message is read, decoded, changed and written back as a
// whole. LAST_MODIFIED_UTC_MILLIS stays as it is, so being read does not make a message look
// modified.
void TextMessageDaoImpl::setTextMessageReadTimestampsByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                                      qint64 userId, qint64 readUtcMillis) {
    for (const qint64 textMessageId : textMessageIds) {
        auto properties = m_needs->find(
            "SELECT PROPERTIES FROM TEXT_MESSAGE WHERE TEXT_MESSAGE_ID = ?",
            [](SQLiteStatementWrapper* row) {
                return TextMessageProperties::fromByteArray(row->nextByteArray());
            },
            textMessageId);
        properties.mutableTextMessageReadTimestamps().insert(userId, readUtcMillis);
        m_needs->exec("UPDATE TEXT_MESSAGE SET PROPERTIES = ? WHERE TEXT_MESSAGE_ID = ?",
                      properties.toByteArray(), textMessageId);
    }
}

FlatSet<qint64> TextMessageDaoImpl::setReadTimestampsForUnreadTextMessagesInRoom(qint64 roomId, qint64 userId,
                                                                                 qint64 readUtcMillis) {
    // The ids are collected before the first update, so no row is changed while the query is still
    // going through the room. Messages that were read earlier are not among them and keep their
    // first timestamp.
    const FlatSet<qint64> unreadIds = unreadTextMessageIds(roomId, userId);
    setTextMessageReadTimestampsByTextMessageIds(unreadIds, userId, readUtcMillis);
    return unreadIds;
}

FlatSet<qint64> TextMessageDaoImpl::selectUserIdsWhoCreatedTextMessagesInRoom(qint64 roomId) {
    // DISTINCT reduces the many messages of one author to a single id. Authors count even if they
    // are no longer in the room, since the membership table is not consulted.
    return m_needs->select<FlatSet<qint64>>(
        "SELECT DISTINCT USER_ID FROM TEXT_MESSAGE WHERE ROOM_ID = ? ORDER BY USER_ID ASC",
        &SQLiteStatementWrapper::nextInt64, roomId);
}

// Builds the whole chart in one pass over the room. Messages 1 and 2 without a parent and message
// 3 in reply to 1 give the top level {1, 2} and the children 1 to {3}.
DiscussionChart TextMessageDaoImpl::discussionChartByRoomId(qint64 roomId) {
    FlatSet<qint64> topLevelIds;
    QMap<qint64, FlatSet<qint64>> topLevelToChildren;
    QMap<qint64, qint64> idToCreatedUtcMillis;
    m_needs->forEachRow(
        "SELECT TEXT_MESSAGE_ID, PARENT_TEXT_MESSAGE_ID, CREATED_UTC_MILLIS FROM TEXT_MESSAGE "
        "WHERE ROOM_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
        [&](SQLiteStatementWrapper* row) {
            const qint64 textMessageId = row->nextInt64();
            const qint64 parentTextMessageId = row->nextInt64();
            // The parent need not have a row of its own. If it was deleted, its id is a key among
            // the children but is missing from the top level and from the creation times.
            if (TextMessage::isParentTextMessageIdDefined(parentTextMessageId))
                topLevelToChildren[parentTextMessageId].insert(textMessageId);
            else
                topLevelIds.insert(textMessageId);
            // The hint at the end fits because the ids arrive in ascending order, which spares a
            // search for each one. Without the ORDER BY it would be wrong.
            idToCreatedUtcMillis.insert(idToCreatedUtcMillis.cend(), textMessageId, row->nextInt64());
        },
        roomId);
    return DiscussionChart(roomId, topLevelIds, topLevelToChildren, idToCreatedUtcMillis);
}

qint64 TextMessageDaoImpl::textMessageCount() {
    return m_needs->number("SELECT COUNT (*) FROM TEXT_MESSAGE", 0);
}

EntityIdRange
TextMessageDaoImpl::topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(qint64 roomId,
                                                                          const TimeRange& range) {
    // Serves as the fallback for both queries. A parent id of 0 means no parent, so 0 is free to
    // mean no message as well.
    constexpr qint64 none = 0;
    // The time range includes its start and excludes its end. For 1000 to 2000 and messages 5 at
    // 900, 6 at 1000, 7 at 1500 and 8 at 2000, the first id is 6 and the last is 7.
    const qint64 firstId = m_needs->number("SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE ROOM_ID = ? "
                                           "AND PARENT_TEXT_MESSAGE_ID = 0 AND CREATED_UTC_MILLIS >= ? "
                                           "ORDER BY TEXT_MESSAGE_ID ASC",
                                           none, roomId, range.fromUtcInMillis());
    const qint64 lastId = m_needs->number("SELECT TEXT_MESSAGE_ID FROM TEXT_MESSAGE WHERE ROOM_ID = ? "
                                          "AND PARENT_TEXT_MESSAGE_ID = 0 AND CREATED_UTC_MILLIS < ? "
                                          "ORDER BY TEXT_MESSAGE_ID DESC",
                                          none, roomId, range.toUtcInMillis());
    // If either side finds nothing, no message can lie in the time range, and the result is a
    // default range.
    return firstId == none || lastId == none ? EntityIdRange() : EntityIdRange(firstId, lastId);
}

// Decides for each message of the room by its PROPERTIES, since SQL cannot see who has read it.
// The cost therefore grows with the size of the room, not with the number of unread messages.
FlatSet<qint64> TextMessageDaoImpl::unreadTextMessageIds(qint64 roomId, qint64 userId) {
    FlatSet<qint64> unreadIds;
    m_needs->forEachRow(
        "SELECT TEXT_MESSAGE_ID, PROPERTIES FROM TEXT_MESSAGE WHERE ROOM_ID = ? ORDER BY TEXT_MESSAGE_ID ASC",
        [&unreadIds, userId](SQLiteStatementWrapper* row) {
            const qint64 textMessageId = row->nextInt64();
            // The view is used up within this call, before the statement moves on to the next row.
            if (!TextMessageProperties::isReadBy(row->nextByteArrayView(), userId))
                unreadIds.insert(textMessageId);
        },
        roomId);
    return unreadIds;
}

// Going through the rooms one by one jumps all over the table. When they hold much of it,
// reading it from beginning to end is several times faster.
bool TextMessageDaoImpl::isMuchOfTheTableInRoomsOf(qint64 userId) {
    // The highest id stands in for the number of rows, because counting them would mean a pass
    // over the table. Deleted messages make it too high, which only favours going room by room. A
    // highest id of 8000 gives 1001. Adding 1 keeps the result above 0, so an empty table does not
    // count as much.
    const qint64 muchOfTheTable =
        m_needs->number("SELECT MAX (TEXT_MESSAGE_ID) FROM TEXT_MESSAGE", 0) / 8 + 1;
    // LIMIT stops the inner query as soon as enough rows are found, so the count never exceeds the
    // threshold and equality means at least that many. With 1001, a user whose rooms hold 5000
    // messages gets 1001 and true, and one with 300 gets false.
    return m_needs->number("SELECT COUNT (*) FROM (SELECT 1 FROM TEXT_MESSAGE WHERE ROOM_ID IN "
                           "(SELECT ROOM_ID FROM USER_TO_ROOM_RELATION WHERE USER_ID = ?) LIMIT ?)",
                           0, userId, muchOfTheTable) == muchOfTheTable;
}

} // namespace storage_impl
