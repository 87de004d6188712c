/*
 * Creates, updates, deletes and marks text messages as read, and announces each change after it
 * has been stored. The doCreate and doUpdate methods check and store without announcing the new or
 * updated message, so that single calls and batches can share them and a batch can gather its
 * messages into one event. Deletion works on a whole discussion branch, comments before their
 * parents and attachments before their message. Read marks take two ways: given timestamps are
 * merged message by message, while marking as read now is left to the DAO in one call.
 */
#include "TextMessageEngineImpl.h"

#include "AttachmentEngine.h"
#include "AttachmentSet.h"
#include "DiscussionChart.h"
#include "EngineError.h"
#include "EntityIdToLastModifiedMap.h"
#include "LocalDataItemEngine.h"
#include "ReadErrorLog.h"
#include "Room.h"
#include "Storage.h"
#include "TextMessageEngineEvents.h"
#include "User.h"
#include "UserToRoomRelationEngine.h"

#include <QDateTime>
#include <QSet>

namespace engine_impl {

qint64 TextMessageEngineImpl::nextTextMessageId() {
    return m_storage->textMessageDao()->nextTextMessageId();
}

qint64 TextMessageEngineImpl::createTextMessage(qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                                                const TextMessageType& textMessageType,
                                                const TextMarkupType& textMarkupType, const QString& text,
                                                const TextMessageProperties& properties) {
    // One clock reading serves for the author's read mark and both message timestamps, so a new
    // message counts as read by its author from the moment it was created.
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    TextMessageReadTimestamps readByAuthor;
    readByAuthor.insert(userId, now);
    // The properties are copied because the argument is const; read timestamps that the caller put
    // in are replaced by the author's alone.
    TextMessageProperties newProperties = properties;
    newProperties.setTextMessageReadTimestamps(readByAuthor);
    const qint64 textMessageId = nextTextMessageId();
    createTextMessage(TextMessage(textMessageId, userId, roomId, parentTextMessageId, textMessageType,
                                  textMarkupType, text, newProperties, now, now));
    return textMessageId;
}

void TextMessageEngineImpl::createTextMessage(const TextMessage& textMessage) {
    if (!doCreateTextMessage(textMessage)) {
        qDebug() << "doCreateTextMessage failed";
        return;
    }
    announce(TextMessagesCreatedEngineEvent(TextMessageSet(textMessage), true));
}

// Checks and inserts without announcing; false means that nothing was stored and the reason has
// been logged.
bool TextMessageEngineImpl::doCreateTextMessage(const TextMessage& textMessage) {
    // An id that is already taken is refused, never overwritten, so a caller who wants to replace
    // a message must delete the stored one first.
    if (!findTextMessageByTextMessageId(textMessage.textMessageId()).isNull()) {
        qCritical() << EngineError::msgTextMessageAlreadyExistsWithTextMessageId(textMessage.textMessageId());
        return false;
    }
    if (!hasAuthorAndRoom(textMessage))
        return false;
    m_storage->textMessageDao()->insertTextMessage(textMessage);
    return true;
}

// A message is stored only if both its author and its room exist; the first one missing is logged
// and ends the check.
bool TextMessageEngineImpl::hasAuthorAndRoom(const TextMessage& textMessage) const {
    if (m_storage->userDao()->findUserByUserId(textMessage.userId()).isNull()) {
        qCritical() << EngineError::msgUserNotFoundByUserId(textMessage.userId());
        return false;
    }
    if (m_storage->roomDao()->findRoomByRoomId(textMessage.roomId()).isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(textMessage.roomId());
        return false;
    }
    return true;
}

void TextMessageEngineImpl::updateTextMessage(const TextMessage& textMessage) {
    const TextMessage old = doUpdateTextMessage(textMessage);
    if (!old.isNull())
        announce(TextMessagesUpdatedEngineEvent(TextMessageSet(textMessage), TextMessageSet(old)));
}

// Returns the message as it was before the update, which the event needs besides the new one, or a
// null message if the new version was not stored.
TextMessage TextMessageEngineImpl::doUpdateTextMessage(const TextMessage& textMessage) {
    const TextMessage stored = findExpectedTextMessage(textMessage.textMessageId());
    if (stored.isNull())
        return TextMessage();
    // With other keys or another parent the row is not updated in place but deleted and inserted
    // anew. The deletion takes the comments below the message along and announces itself.
    if (!TextMessage::isEqualByDatabaseKeysAndParent(textMessage, stored)) {
        qWarning() << "TextMessage database keys or parent changed";
        deleteTextMessageByTextMessageId(stored.textMessageId());
        return doCreateTextMessage(textMessage) ? stored : TextMessage();
    }
    if (!hasAuthorAndRoom(textMessage))
        return TextMessage();
    m_storage->textMessageDao()->updateTextMessage(textMessage);
    return stored;
}

// Sorts each message into created or updated and announces each group once at the end. A stored
// message whose keys or parent differ is deleted and counts as created: if 7 is stored under
// parent 3 and arrives under parent 5, the old 7 is deleted and the new one lands in the created
// set.
void TextMessageEngineImpl::createOrUpdateTextMessages(const TextMessageSet& textMessages) {
    TextMessageSet created;
    TextMessageSet updated;
    TextMessageSet previous;
    for (const TextMessage& textMessage : textMessages) {
        const TextMessage stored = findTextMessageByTextMessageId(textMessage.textMessageId());
        // Only messages with unchanged keys and parent get to doUpdateTextMessage here, so its own
        // delete-and-insert branch is not entered from this loop.
        if (!stored.isNull() && TextMessage::isEqualByDatabaseKeysAndParent(textMessage, stored)) {
            // Both sets grow together, so each updated message has its earlier version in the
            // other set.
            if (const TextMessage old = doUpdateTextMessage(textMessage); !old.isNull()) {
                updated.insert(textMessage);
                previous.insert(old);
            }
            continue;
        }
        // Has to come before the insert, because doCreateTextMessage refuses an id that is still
        // stored.
        if (!stored.isNull())
            deleteTextMessageByTextMessageId(stored.textMessageId());
        if (doCreateTextMessage(textMessage))
            created.insert(textMessage);
    }
    if (!created.isEmpty())
        announce(TextMessagesCreatedEngineEvent(created, false));
    if (!updated.isEmpty())
        announce(TextMessagesUpdatedEngineEvent(updated, previous));
}

// Deletes the message together with all comments below it, direct or nested.
void TextMessageEngineImpl::deleteTextMessageByTextMessageId(qint64 textMessageId) {
    const TextMessage textMessage = findExpectedTextMessage(textMessageId);
    if (textMessage.isNull())
        return;
    // The list holds the message itself as its last entry, so a size of 1 means that it has no
    // comments.
    const QList<qint64> textMessageIds = textMessageIdWithCommentsBefore(textMessage);
    const auto deleteAll = [&] {
        for (const qint64 id : textMessageIds)
            deleteTextMessageWithAttachments(id);
    };
    // Attachments count too, since each of them is a deletion of its own that belongs together
    // with that of the message.
    const bool isAlone =
        textMessageIds.size() == 1 &&
        m_storage->attachmentDao()->selectAttachmentsByTextMessageId(textMessageId).isEmpty();
    if (isAlone)
        deleteAll(); // nothing to be torn apart, and a commit of its own would take longer
    else
        m_engine->storeTogether(deleteAll);
}

// The chart is let go here, before anything is deleted: as long as somebody else
// holds it, the cache has to copy it whole for the next change.
// Stored messages may be their own parents or comment on each other in a circle.
QList<qint64> TextMessageEngineImpl::textMessageIdWithCommentsBefore(const TextMessage& textMessage) const {
    const DiscussionChart chart = discussionChartByRoomId(textMessage.roomId());
    // Depth-first walk with an explicit stack. If 1 has the comments 2 and 3, and 2 has the
    // comment 4, the ids are entered as 1, 3, 2, 4 and returned as 4, 2, 3, 1.
    QList<qint64> parentsFirst;
    QSet<qint64> entered;
    QList<qint64> open{textMessage.textMessageId()};
    while (!open.isEmpty()) {
        const qint64 id = open.takeLast();
        // Ends the walk in a circle: with 1 and 2 as each other's parent, 1 comes up a second time
        // and is skipped.
        if (entered.contains(id))
            continue;
        entered.insert(id);
        parentsFirst.append(id);
        open.append(chart.childrenTextMessageIds(id).list());
    }
    // A comment is entered after the parent that led to it, so reversing the list puts it before
    // that parent.
    return QList<qint64>(parentsFirst.crbegin(), parentsFirst.crend());
}

// The database refuses to delete a message that an attachment still refers to.
void TextMessageEngineImpl::deleteTextMessageWithAttachments(qint64 textMessageId) {
    // Kept as a copy because the event needs the whole message after its row is gone.
    const TextMessage textMessage = findExpectedTextMessage(textMessageId);
    if (textMessage.isNull())
        return;
    const FlatSet<qint64> attachmentIds =
        m_storage->attachmentDao()->selectAttachmentsByTextMessageId(textMessageId).attachmentIds();
    // Goes through the attachment engine and not the DAO, so that whatever that engine does on a
    // deletion happens here too.
    for (const qint64 attachmentId : attachmentIds)
        m_engine->attachmentEngine()->deleteAttachmentByAttachmentId(attachmentId);
    m_storage->textMessageDao()->deleteTextMessageByTextMessageId(textMessageId);
    announce(TextMessageDeletedEngineEvent(textMessage));
}

void TextMessageEngineImpl::deleteTextMessagesByUserId(qint64 userId) {
    deleteTextMessages(m_storage->textMessageDao()->selectTextMessageIdsByUserId(userId).list());
}

void TextMessageEngineImpl::deleteTextMessagesByRoomId(qint64 roomId) {
    deleteTextMessages(textMessageIdToLastModifiedMap(roomId).entityIds());
}

void TextMessageEngineImpl::deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId,
                                                                            const EntityIdRange& range) {
    deleteTextMessages(textMessageIdToLastModifiedMap(roomId, range).entityIds());
}

// The ids are gathered before the first deletion. If 5 is a comment on 4 and both are listed,
// deleting 4 removes 5 as well, and 5 is passed over when its turn comes because it is no longer
// found.
void TextMessageEngineImpl::deleteTextMessages(const QList<qint64>& textMessageIds) {
    for (const qint64 textMessageId : textMessageIds)
        deleteTextMessageByTextMessageId(textMessageId);
}

// Takes over read times reported for one user, skipping messages that do not exist or lie in rooms
// the user is not related to. The rest are stored one by one and announced together.
void TextMessageEngineImpl::setTextMessageReadTimestamps(
    qint64 userId, const QMap<qint64, qint64>& textMessageIdToUtcMillis) {
    const FlatSet<qint64> roomIds = m_engine->userToRoomRelationEngine()->roomIdsByUserId(userId);
    const TextMessageSet found = m_storage->textMessageDao()->selectTextMessagesByTextMessageIds(
        FlatSet<qint64>(textMessageIdToUtcMillis.keys()));
    const ReadErrorLog::FirstOnly firstOnly; // clients may name thousands
    TextMessageSet updated;
    TextMessageSet previous;
    // Walks the map and the found messages side by side, which relies on both being in ascending
    // order of id. With the keys 3, 5, 8 and only 3 and 8 found, the cursor stands on 8 when 5 is
    // looked up, so 5 is logged as missing and the cursor stays for 8.
    auto next = found.cbegin();
    for (auto entry = textMessageIdToUtcMillis.cbegin(); entry != textMessageIdToUtcMillis.cend(); ++entry) {
        if (next == found.cend() || next->textMessageId() != entry.key()) {
            ReadErrorLog::critical<TextMessage>(
                EngineError::msgTextMessageNotFoundByTextMessageId(entry.key()));
            continue;
        }
        // The cursor moves on before the room check; otherwise a refused message would block the
        // match for all later keys.
        const TextMessage& stored = *next++;
        if (!roomIds.contains(stored.roomId())) {
            ReadErrorLog::critical<UserToRoomRelation>(
                "Cannot set read timestamp because the reader is not related to the room in which "
                "the text message is located.");
            continue;
        }
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        // Changed as a copy, so that the stored version can go into the event unaltered.
        TextMessage textMessage = stored;
        // The reported time is held between 0 and now: with now at 1000, -5 becomes 0, 700 stays
        // and 2000 becomes 1000.
        textMessage.mutableProperties().mutableTextMessageReadTimestamps().insert(
            userId, qBound<qint64>(0, entry.value(), now));
        // The modification time is that of this change, not the reported read time.
        textMessage.setLastModifiedUtcMillis(now);
        m_storage->textMessageDao()->updateTextMessage(textMessage);
        updated.insert(textMessage);
        previous.insert(stored);
    }
    if (!updated.isEmpty())
        announce(TextMessagesUpdatedEngineEvent(updated, previous));
}

// The same instant goes to the database and to the scheduled sending, so both carry one read time
// for these messages.
void TextMessageEngineImpl::markAsReadTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                                   qint64 userId) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    m_storage->textMessageDao()->setTextMessageReadTimestampsByTextMessageIds(textMessageIds, userId, now);
    announceAsRead(textMessageIds, userId, now);
}

// The DAO picks the unread messages itself and returns their ids, which are needed for the
// sending.
void TextMessageEngineImpl::markAsReadAllUnreadTextMessagesInRoom(qint64 roomId, qint64 userId) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const FlatSet<qint64> textMessageIds =
        m_storage->textMessageDao()->setReadTimestampsForUnreadTextMessagesInRoom(roomId, userId, now);
    announceAsRead(textMessageIds, userId, now);
}

// Common end of both ways to mark as read. The event names only the user, not the messages, unlike
// the update event of setTextMessageReadTimestamps.
void TextMessageEngineImpl::announceAsRead(const FlatSet<qint64>& textMessageIds, qint64 userId,
                                           qint64 readUtcMillis) {
    m_engine->localDataItemEngine()->scheduleSendingTextMessagesReadTimestampsToServer(textMessageIds,
                                                                                       readUtcMillis);
    announce(TextMessagesMarkedAsReadEngineEvent(userId));
}

} // namespace engine_impl
