/*
 * Corrects the unread ids of the users held in memory when messages come, go or are read, so that
 * they need not be read from the database again. New and deleted messages concern every user held,
 * whereas reading concerns one. The whole content can also be turned into bytes and back, one
 * summary for each user.
 */
#include "UnreadTextMessagesSummaryCache.h"

#include "ArgReader.h"
#include "TextMessage.h"
#include "UnreadTextMessagesSummary.h"
#include "UserToRoomRelationDao.h"
#include "UserToRoomRelationSet.h"

#include <QDebug>

namespace storage_cache_impl {

void UnreadTextMessagesSummaryCache::onTextMessageInserted(const TextMessage& message) {
    const UserToRoomRelationSet members = m_relations->selectUserToRoomRelationsByRoomId(message.roomId());
    const TextMessageReadTimestamps& readers = message.properties().textMessageReadTimestamps();
    for (auto it = begin(); it != end(); ++it) {
        const qint64 userId = it.key();
        // Both conditions come before operator[], which creates the room's set if it is missing,
        // so no empty set is left behind. For a member who has not read message 9 in room 2, an
        // empty map becomes {2: {9}}.
        if (!readers.contains(userId) && !members.findByUserIdAndRoomId(userId, message.roomId()).isNull())
            (*it)[message.roomId()].insert(message.textMessageId());
    }
}

void UnreadTextMessagesSummaryCache::onTextMessageDeleted(const TextMessage& message) {
    changeUnreadIdsOfAllUsers(message.roomId(), [&message](FlatSet<qint64>* unreadIds) {
        unreadIds->remove(message.textMessageId());
    });
}

void UnreadTextMessagesSummaryCache::onTextMessagesDeleted(qint64 roomId,
                                                           const FlatSet<qint64>& textMessageIds) {
    changeUnreadIdsOfAllUsers(
        roomId, [&textMessageIds](FlatSet<qint64>* unreadIds) { unreadIds->subtract(textMessageIds); });
}

void UnreadTextMessagesSummaryCache::removeRoom(qint64 roomId) {
    for (RoomIdToTextMessageIds& rooms : *this)
        rooms.remove(roomId);
}

template <class Change>
void UnreadTextMessagesSummaryCache::changeUnreadIdsOfAllUsers(qint64 roomId, Change change) {
    for (RoomIdToTextMessageIds& rooms : *this) {
        const auto unreadIds = rooms.find(roomId);
        if (unreadIds == rooms.end())
            continue;
        // The room is dropped once its last id is gone: {5} without 5 is empty. The iterator is
        // not used after erase, since a user has just one entry for a room.
        change(&*unreadIds);
        if (unreadIds->isEmpty())
            rooms.erase(unreadIds);
    }
}

void UnreadTextMessagesSummaryCache::removeAllTextMessageIds(qint64 userId,
                                                             const FlatSet<qint64>& textMessageIds) {
    // A user who is not loaded has nothing to correct and is not loaded for this.
    RoomIdToTextMessageIds* rooms = findLoaded(userId);
    if (!rooms)
        return;
    for (auto unreadIds = rooms->begin(); unreadIds != rooms->end();) {
        unreadIds->subtract(textMessageIds);
        // The ids may belong to several rooms, so all are visited; erase already returns the next
        // room, and advancing once more would skip one.
        unreadIds = unreadIds->isEmpty() ? rooms->erase(unreadIds) : std::next(unreadIds);
    }
}

void UnreadTextMessagesSummaryCache::removeTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    if (RoomIdToTextMessageIds* rooms = findLoaded(userId))
        rooms->remove(roomId);
}

QByteArray UnreadTextMessagesSummaryCache::toByteArray() const {
    ArgList args;
    for (auto it = cbegin(); it != cend(); ++it)
        args.appendByteArray(UnreadTextMessagesSummary(it.key(), it.value()).toByteArray());
    return args.data();
}

bool UnreadTextMessagesSummaryCache::fromByteArray(const QByteArray& bytes) {
    // Filled apart and swapped in at the end, so that a null summary or a reading error leaves the
    // present content as it was. If a user occurs twice, the later summary wins.
    QHash<qint64, RoomIdToTextMessageIds> users;
    ArgReader reader(bytes);
    while (reader.hasNext()) {
        const auto summary = UnreadTextMessagesSummary::fromByteArray(reader.nextByteArray());
        if (summary.isNull())
            return false;
        users.insert(summary.userId(), summary.roomIdToUnreadTextMessageIdsMap());
    }
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return false;
    }
    swap(users);
    return true;
}

} // namespace storage_cache_impl
