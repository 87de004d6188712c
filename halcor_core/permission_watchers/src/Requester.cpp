/*
 * Reads one user's records and permissions from the engine, with a fresh lookup on each call and
 * nothing kept in between.
 */
#include "Requester.h"

#include "EngineError.h"
#include "UserEngine.h"
#include "UserToRoomRelationEngine.h"

User Requester::user() const {
    return m_engine->userEngine()->findUserByUserId(m_userId);
}

UserToRoomRelation Requester::membership(qint64 roomId) const {
    return m_engine->userToRoomRelationEngine()->findUserToRoomRelationByUserIdAndRoomId(m_userId, roomId);
}

GlobalPermissions Requester::globalPermissions() const {
    return PermissionUtil::finalPersonalGlobalPermissions(m_userId, m_engine);
}

RoomPermissions Requester::roomPermissions(qint64 roomId) const {
    return PermissionUtil::finalPersonalRoomPermissions(m_userId, roomId, m_engine);
}

bool Requester::isActiveAdmin() const {
    const User requester = user();
    // An administrator whose status is not Active doesn't count as one.
    return requester.isAdmin() && requester.status() == UserStatus::Active;
}

bool Requester::isRoomModerator(qint64 roomId) const {
    const UserToRoomRelation relation = membership(roomId);
    // A missing membership is logged but doesn't end the call: the null relation is still asked
    // for its properties.
    if (relation.isNull())
        qCritical() << EngineError::msgUserToRoomRelationNotFound(m_userId, roomId);
    return relation.properties().isModerator();
}
