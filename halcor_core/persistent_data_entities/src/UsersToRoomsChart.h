#pragma once

#include "EntityIdToLastModifiedMap.h"
#include "UserToRoomRelationSet.h"

// The users and rooms that one user can see, and the memberships among them.
class UsersToRoomsChart {
public:
    UsersToRoomsChart() = default;
    UsersToRoomsChart(qint64 targetUserId, const EntityIdToLastModifiedMap& userIdToLastModifiedPairs,
                      const EntityIdToLastModifiedMap& roomIdToLastModifiedPairs,
                      const UserToRoomRelationSet& userToRoomRelations);

    bool isNull() const { return m_isNull; }
    qint64 targetUserId() const { return m_targetUserId; }
    const EntityIdToLastModifiedMap& userIdToLastModifiedPairs() const { return m_userIdToLastModifiedPairs; }
    const EntityIdToLastModifiedMap& roomIdToLastModifiedPairs() const { return m_roomIdToLastModifiedPairs; }
    const UserToRoomRelationSet& userToRoomRelations() const { return m_userToRoomRelations; }

    // Clients compute the same digest of their copy to learn whether it is up to date.
    QByteArray checksum() const;

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_targetUserId = 0;
    EntityIdToLastModifiedMap m_userIdToLastModifiedPairs;
    EntityIdToLastModifiedMap m_roomIdToLastModifiedPairs;
    UserToRoomRelationSet m_userToRoomRelations;
};
