/*
 * Keeps attachment records in the storage and announces each change made here. A change first
 * reads what it depends on, then writes, then announces, so a receiver that queries the engine
 * finds the new state. When a needed record is missing, the method logs it and returns without
 * writing or announcing. An attachment repeats the room id of its text message, and the methods
 * that create or move one take care that the two agree. The queries pass straight through to the
 * attachment DAO, some by way of a map from ids to modification times.
 */
#include "AttachmentEngineImpl.h"

#include "AttachmentEngineEvents.h"
#include "AttachmentSet.h"
#include "EngineError.h"
#include "EntityIdToLastModifiedMap.h"
#include "Storage.h"
#include "TextMessage.h"

#include <QDateTime>

namespace engine_impl {

// Makes a fresh attachment for a stored message, in the Initial state and with an empty checksum.
// The caller must check for a null result, which means that the message was not found.
Attachment AttachmentEngineImpl::createAttachment(qint64 textMessageId, const QString& fileName,
                                                  qint64 fileSize) {
    const TextMessage textMessage =
        m_storage->textMessageDao()->findTextMessageByTextMessageId(textMessageId);
    if (textMessage.isNull()) {
        qCritical() << "TextMessage not found by textMessageId=" << textMessageId;
        return Attachment();
    }
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    // The room id comes from the message, so the two cannot disagree. Both times get the same
    // value, which marks the record as unmodified since its creation.
    const Attachment attachment(m_storage->attachmentDao()->nextAttachmentId(), textMessageId,
                                textMessage.roomId(), AttachmentState::Initial, fileName, fileSize,
                                QByteArray(), AttachmentProperties(), now, now);
    m_storage->attachmentDao()->insertAttachment(attachment);
    announce(AttachmentCreatedEngineEvent(attachment, true));
    return attachment;
}

// Stores a complete attachment under the id it brings along. The flag is only handed on to the
// event and does not affect what is stored.
void AttachmentEngineImpl::createAttachment(const Attachment& attachment, bool isNewlyCreated) {
    // An id in use is refused rather than overwritten; createOrUpdateAttachments() is there for
    // callers who do not know whether it is taken.
    if (!findAttachmentByAttachmentId(attachment.attachmentId()).isNull()) {
        qCritical() << "Attachment already exists with attachmentId=" << attachment.attachmentId();
        return;
    }
    const TextMessage textMessage =
        m_storage->textMessageDao()->findTextMessageByTextMessageId(attachment.textMessageId());
    if (textMessage.isNull()) {
        qCritical() << EngineError::msgTextMessageNotFoundByTextMessageId(attachment.textMessageId());
        return;
    }
    // Here the room id comes from the caller, so it has to be compared with that of the message; a
    // mismatch would file the attachment under a room its message is not in.
    if (attachment.roomId() != textMessage.roomId()) {
        qCritical() << "attachment.roomId() != textMessage.roomId()";
        return;
    }
    m_storage->attachmentDao()->insertAttachment(attachment);
    announce(AttachmentCreatedEngineEvent(attachment, isNewlyCreated));
}

// Replaces the stored record and announces it together with the former one. The times are taken as
// given, so a caller that wants a new modification time must set it beforehand.
void AttachmentEngineImpl::updateAttachment(const Attachment& attachment) {
    const Attachment stored = findExpectedAttachment(attachment.attachmentId());
    if (stored.isNull())
        return;
    // A record whose keys differ is not updated in place but deleted and created again. Receivers
    // then see a deletion and a creation instead of an update, and the tasks of the attachment are
    // gone. The deletion must come first, because createAttachment() refuses an id that is still
    // stored.
    if (!Attachment::isEqualByDatabaseKeys(attachment, stored)) {
        deleteAttachmentByAttachmentId(attachment.attachmentId());
        createAttachment(attachment, true);
        return;
    }
    m_storage->attachmentDao()->updateAttachment(attachment);
    announce(AttachmentUpdatedEngineEvent(attachment, stored));
}

void AttachmentEngineImpl::updateAttachmentState(qint64 attachmentId, const AttachmentState& state) {
    Attachment attachment = findExpectedAttachment(attachmentId);
    if (attachment.isNull())
        return;
    // Setting the same state again leaves the modification time alone and announces nothing.
    if (attachment.attachmentState() == state) {
        qDebug() << "Nothing to do";
        return;
    }
    attachment.setAttachmentState(state);
    // The new time makes the change visible to whoever compares modification times, such as users
    // of attachmentIdToLastModifiedMap().
    attachment.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
    updateAttachment(attachment);
}

// Takes over attachments one by one. One that is refused is logged, and the rest are still
// handled.
void AttachmentEngineImpl::createOrUpdateAttachments(const AttachmentSet& attachments) {
    for (const Attachment& attachment : attachments) {
        // New ones are announced as not newly created, as they bring their own ids and times.
        // Known ones are written and announced even when nothing in them differs.
        if (findAttachmentByAttachmentId(attachment.attachmentId()).isNull())
            createAttachment(attachment, false);
        else
            updateAttachment(attachment);
    }
}

// The database refuses to delete an attachment that a task still refers to.
void AttachmentEngineImpl::deleteAttachmentByAttachmentId(qint64 attachmentId) {
    // Read before anything is deleted, because the event needs the text message id.
    const Attachment attachment = findExpectedAttachment(attachmentId);
    if (attachment.isNull())
        return;
    m_storage->attachmentUploadTaskDao()->deleteAttachmentUploadTaskByAttachmentId(attachmentId);
    m_storage->attachmentDownloadTaskDao()->deleteAttachmentDownloadTaskByAttachmentId(attachmentId);
    m_storage->attachmentDao()->deleteAttachmentByAttachmentId(attachmentId);
    announce(AttachmentDeletedEngineEvent(attachmentId, attachment.textMessageId()));
}

void AttachmentEngineImpl::deleteAttachmentsByRoomIdAndAttachmentIdRange(qint64 roomId,
                                                                         const EntityIdRange& range) {
    // The ids are collected before the first deletion, so the loop does not depend on records that
    // are disappearing. Each attachment goes through the single deletion, which also removes its
    // tasks and announces it.
    const QList<qint64> attachmentIds = attachmentIdToLastModifiedMap(roomId, range).entityIds();
    for (const qint64 attachmentId : attachmentIds)
        deleteAttachmentByAttachmentId(attachmentId);
}

// Hands an attachment to another message, which may be in another room. Its id, creation time,
// state and file details stay the same, and only the modification time is renewed.
void AttachmentEngineImpl::moveAttachmentToAnotherTextMessage(qint64 attachmentId, qint64 textMessageId) {
    const Attachment stored = findAttachmentByAttachmentId(attachmentId);
    if (stored.isNull()) {
        qCritical() << EngineError::msgAttachmentNotFoundByAttachmentId(attachmentId);
        return;
    }
    const TextMessage textMessage =
        m_storage->textMessageDao()->findTextMessageByTextMessageId(textMessageId);
    if (textMessage.isNull()) {
        qCritical() << EngineError::msgTextMessageNotFoundByTextMessageId(textMessageId);
        return;
    }
    // The room follows the new message: moving from a message in room 3 to one in room 8 gives the
    // attachment room 8.
    const Attachment moved(attachmentId, textMessageId, textMessage.roomId(), stored.attachmentState(),
                           stored.fileName(), stored.fileSize(), stored.fileChecksum(), stored.properties(),
                           stored.createdUtcMillis(), QDateTime::currentMSecsSinceEpoch());
    // Written directly and not through updateAttachment(), whose branch for differing keys would
    // delete the attachment along with its tasks.
    m_storage->attachmentDao()->updateAttachment(moved);
    announce(AttachmentUpdatedEngineEvent(moved, stored));
}

// A null result is an ordinary answer here and is not logged, so this also serves to test whether
// an id is taken.
Attachment AttachmentEngineImpl::findAttachmentByAttachmentId(qint64 attachmentId) const {
    return m_storage->attachmentDao()->findAttachmentByAttachmentId(attachmentId);
}

// For callers to whom a missing attachment is an error. It logs the id but still returns null, so
// they must check the result before going on.
Attachment AttachmentEngineImpl::findExpectedAttachment(qint64 attachmentId) const {
    const Attachment attachment = findAttachmentByAttachmentId(attachmentId);
    if (attachment.isNull())
        qCritical() << "Attachment not found by attachmentId=" << attachmentId;
    return attachment;
}

AttachmentSet AttachmentEngineImpl::attachmentsByTextMessageId(qint64 textMessageId) const {
    return m_storage->attachmentDao()->selectAttachmentsByTextMessageId(textMessageId);
}

AttachmentSet AttachmentEngineImpl::attachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) const {
    return m_storage->attachmentDao()->selectAttachmentsByAttachmentIds(attachmentIds);
}

FlatSet<qint64> AttachmentEngineImpl::attachmentIdsByState(const AttachmentState& state) const {
    return m_storage->attachmentDao()->attachmentIdsByState(state);
}

// Pages are cut from the map of the whole room, so the cost grows with the room's attachments and
// not with the page size.
EntityPageList AttachmentEngineImpl::paginateAttachmentsByRoomId(qint64 roomId, int pageSize) const {
    return attachmentIdToLastModifiedMap(roomId).paginate(pageSize);
}

// The DAO computes this itself, without the map that the pagination above goes through.
QByteArray AttachmentEngineImpl::attachmentsSummaryChecksum(qint64 roomId, int pageSize) const {
    return m_storage->attachmentDao()->attachmentSummaryChecksum(roomId, pageSize);
}

EntityIdToLastModifiedMap AttachmentEngineImpl::attachmentIdToLastModifiedMap(qint64 roomId) const {
    return m_storage->attachmentDao()->attachmentIdToLastModifiedMap(roomId);
}

EntityIdToLastModifiedMap
AttachmentEngineImpl::attachmentIdToLastModifiedMap(qint64 roomId, const EntityIdRange& range) const {
    return m_storage->attachmentDao()->attachmentIdToLastModifiedMap(roomId, range);
}

qint64 AttachmentEngineImpl::attachmentCount() const {
    return m_storage->attachmentDao()->attachmentCount();
}

} // namespace engine_impl
