#pragma once

#include "UserToRoomRelationSet.h"

#include <QHash>

// All memberships, found by user and by room without a search.
class UserToRoomRelationBundle {
public:
    explicit UserToRoomRelationBundle(const UserToRoomRelationSet& relations);

    void insert(const UserToRoomRelation& relation);
    void removeByUserIdAndRoomId(qint64 userId, qint64 roomId);

    const UserToRoomRelationSet& all() const { return m_all; }
    UserToRoomRelationSet selectByUserId(qint64 userId) const { return m_byUserId.value(userId); }
    UserToRoomRelationSet selectByRoomId(qint64 roomId) const { return m_byRoomId.value(roomId); }
    UserToRoomRelationSet selectByRoomIds(const FlatSet<qint64>& roomIds) const;

    QString toString() const;

private:
    using Index = QHash<qint64, UserToRoomRelationSet>; // without empty sets

    void insertIntoIndexes(const UserToRoomRelation& relation);
    static void removeFromIndex(Index* index, qint64 id, qint64 userId, qint64 roomId);

    UserToRoomRelationSet m_all;
    Index m_byUserId;
    Index m_byRoomId;
};
