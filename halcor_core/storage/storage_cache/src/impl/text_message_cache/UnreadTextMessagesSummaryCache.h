#pragma once

#include "FlatSet.h"
#include "LazyHash.h"

#include <QMap>

class TextMessage;
class UserToRoomRelationDao;

namespace storage_cache_impl {

// What each user has not read, by user and room, without empty sets. A user who joins
// or leaves a room keeps what is here; only later messages follow the memberships.
class UnreadTextMessagesSummaryCache : public LazyHash<qint64, QMap<qint64, FlatSet<qint64>>> {
public:
    using RoomIdToTextMessageIds = QMap<qint64, FlatSet<qint64>>;

    UnreadTextMessagesSummaryCache(std::function<RoomIdToTextMessageIds(qint64 userId)> read,
                                   UserToRoomRelationDao* relations)
        : LazyHash(std::move(read)), m_relations(relations) {}

    void onTextMessageInserted(const TextMessage& message);
    void onTextMessageDeleted(const TextMessage& message);
    void onTextMessagesDeleted(qint64 roomId, const FlatSet<qint64>& textMessageIds);
    void removeRoom(qint64 roomId);
    void removeAllTextMessageIds(qint64 userId, const FlatSet<qint64>& textMessageIds);
    void removeTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId);

    QByteArray toByteArray() const;
    bool fromByteArray(const QByteArray& bytes);

private:
    template <class Change>
    void changeUnreadIdsOfAllUsers(qint64 roomId, Change change);

    UserToRoomRelationDao* m_relations;
};

} // namespace storage_cache_impl
