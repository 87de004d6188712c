/*
 * Binds a user id to an engine, so that rules can ask about their requester without passing both
 * around.
 */
#pragma once

#include "Engine.h"
#include "PermissionUtil.h"
#include "User.h"
#include "UserToRoomRelation.h"

// The user whose permission is in question. Every answer is read anew.
class Requester {
public:
    Requester(qint64 userId, Engine* engine) : m_userId(userId), m_engine(engine) {}

    qint64 userId() const { return m_userId; }
    Engine* engine() const { return m_engine; }

    User user() const;
    UserToRoomRelation membership(qint64 roomId) const;
    GlobalPermissions globalPermissions() const;
    RoomPermissions roomPermissions(qint64 roomId) const;

    bool isActiveAdmin() const;
    bool isRoomModerator(qint64 roomId) const;
    // An active administrator is answered first, without a lookup of the membership, so one
    // outside the room causes no log entry.
    bool isActiveAdminOrRoomModerator(qint64 roomId) const {
        return isActiveAdmin() || isRoomModerator(roomId);
    }

private:
    qint64 m_userId;
    Engine* m_engine;
};
