#pragma once

#include "FlatSet.h"

class UserToRoomRelation;
class UserToRoomRelationSet;

// Who is a member of which room.
class UserToRoomRelationDao {
public:
    virtual ~UserToRoomRelationDao() = default;

    virtual void insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) = 0;
    virtual void deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) = 0;
    virtual UserToRoomRelationSet selectUserToRoomRelationsByUserId(qint64 userId) = 0;
    virtual UserToRoomRelationSet selectUserToRoomRelationsByRoomId(qint64 roomId) = 0;
    virtual UserToRoomRelationSet selectUserToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) = 0;
    virtual UserToRoomRelationSet selectAllUserToRoomRelations() = 0;
    virtual UserToRoomRelation findUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) = 0;
    // Everybody who shares a room with the user, the user included.
    virtual FlatSet<qint64> userIdsByMutualRooms(qint64 userId) = 0;
};
