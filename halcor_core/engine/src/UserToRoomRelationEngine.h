/*
 * Declares the interface through which the rest of the engine reads and changes room memberships.
 * A relation is addressed by the pair of user id and room id, so it can be queried or deleted from
 * either side, or exactly when both ids are given. The lookups hand back plain id sets where the
 * ids are enough, and whole relations where the caller needs their contents.
 */
#pragma once

#include "FlatSet.h"

#include <QObject>

// Declared only, because they appear here just as references and return types; a caller that uses
// a returned relation or set must include its header.
class UserToRoomRelation;
class UserToRoomRelationSet;

// Who is a member of which room.
class UserToRoomRelationEngine : public QObject {
public:
    using QObject::QObject;

    virtual void createUserToRoomRelation(const UserToRoomRelation& userToRoomRelation) = 0;
    virtual void updateUserToRoomRelation(const UserToRoomRelation& userToRoomRelation) = 0;
    virtual void deleteUserToRoomRelationsByUserId(qint64 userId) = 0;
    virtual void deleteUserToRoomRelationsByRoomId(qint64 roomId) = 0;
    virtual void deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) = 0;

    virtual FlatSet<qint64> roomIdsByUserId(qint64 userId) const = 0;
    virtual FlatSet<qint64> userIdsByRoomId(qint64 roomId) const = 0;
    // The members of all rooms the user is in, the user included; nobody when the user is in no room.
    virtual FlatSet<qint64> userIdsByMutualRooms(qint64 userId) const = 0;
    virtual UserToRoomRelation findUserToRoomRelationByUserIdAndRoomId(qint64 userId,
                                                                       qint64 roomId) const = 0;
    virtual UserToRoomRelationSet userToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) const = 0;
    virtual UserToRoomRelationSet userToRoomRelationsByUserId(qint64 userId) const = 0;
    virtual UserToRoomRelationSet userToRoomRelationsByRoomId(qint64 roomId) const = 0;
    virtual FlatSet<qint64> moderatorUserIdsByRoomId(qint64 roomId) const = 0;
    virtual UserToRoomRelationSet allUserToRoomRelations() const = 0;
};
