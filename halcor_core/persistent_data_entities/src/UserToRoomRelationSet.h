#pragma once

#include "EntitySet.h"
#include "UserToRoomRelation.h"

#include <QMap>

#include <utility>

inline std::pair<qint64, qint64> userIdAndRoomId(const UserToRoomRelation& relation) {
    return {relation.userId(), relation.roomId()};
}

// Memberships by user and, for each user, by room.
class UserToRoomRelationSet : public EntitySet<UserToRoomRelation, &userIdAndRoomId> {
public:
    using EntitySet::EntitySet;

    UserToRoomRelation findByUserIdAndRoomId(qint64 userId, qint64 roomId) const {
        return find({userId, roomId});
    }
    void removeByUserIdAndRoomId(qint64 userId, qint64 roomId) { remove({userId, roomId}); }

    FlatSet<qint64> userIds() const;
    FlatSet<qint64> roomIds() const;
    QMap<qint64, FlatSet<qint64>> roomIdToUserIdsMap() const;

    QString toString() const;
};
