#include "RemoteControlAccessKeeper.h"

#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelationEngineEvents.h"
#include "screen_sharing_and_remote_control/RemoteControlEnabledEvent.h"

using client_server_protocol::RemoteControlEnabledEvent;

RemoteControlAccessKeeper::RemoteControlAccessKeeper(UserSession* userSession)
    : QObject(userSession),
      m_server(userSession->server()),
      m_userSessionId(userSession->userSessionId()),
      m_userId(userSession->userId()) {}

void RemoteControlAccessKeeper::setRemoteControlEnabled(qint64 roomId, const FlatSet<qint64>& userIds) {
    const FlatSet<qint64> previousUserIds = m_userIdsByRoomId.value(roomId);
    if (userIds == previousUserIds)
        return;
    store(roomId, userIds);
    tell(userIds, roomId, userIds);
    tell(previousUserIds.subtracted(userIds), roomId, {});
}

void RemoteControlAccessKeeper::store(qint64 roomId, const FlatSet<qint64>& userIds) {
    const bool wasEmpty = m_userIdsByRoomId.isEmpty();
    if (userIds.isEmpty())
        m_userIdsByRoomId.remove(roomId);
    else
        m_userIdsByRoomId.insert(roomId, userIds);
    if (wasEmpty != m_userIdsByRoomId.isEmpty())
        watchSessionsAndMemberships(wasEmpty);
}

bool RemoteControlAccessKeeper::isRemoteControlEnabledForUserInRoom(qint64 userId, qint64 roomId) const {
    const auto userIds = m_userIdsByRoomId.constFind(roomId);
    return userIds != m_userIdsByRoomId.cend() && userIds->contains(userId);
}

void RemoteControlAccessKeeper::disableRemoteControlForAllUsers() {
    for (const qint64 roomId : m_userIdsByRoomId.keys())
        disableRemoteControlForRoom(roomId);
}

// Few sessions ever share control: if all listened, each log-in would call every one of them.
void RemoteControlAccessKeeper::watchSessionsAndMemberships(bool isWanted) {
    const UserSessionPool* pool = m_server->userSessionPool();
    const Engine* engine = m_server->engine();
    if (!isWanted) {
        disconnect(pool, nullptr, this, nullptr);
        disconnect(engine, nullptr, this, nullptr);
        return;
    }
    connect(engine, &Engine::engineEvent, this, &RemoteControlAccessKeeper::onEngineEvent);
    connect(pool, &UserSessionPool::userSessionCreated, this,
            &RemoteControlAccessKeeper::onUserSessionCreated);
    connect(pool, &UserSessionPool::userSessionIsAboutToBeDestroyed, this,
            &RemoteControlAccessKeeper::onUserSessionIsAboutToBeDestroyed);
}

void RemoteControlAccessKeeper::onEngineEvent(const EngineEvent& event) {
    const auto* deleted = event.as<UserToRoomRelationDeletedEngineEvent>();
    if (!deleted)
        return;
    if (deleted->userId == m_userId)
        disableRemoteControlForRoom(deleted->roomId);
    else if (isRemoteControlEnabledForUserInRoom(deleted->userId, deleted->roomId))
        withdrawFrom(deleted->userId, deleted->roomId);
}

void RemoteControlAccessKeeper::withdrawFrom(qint64 userId, qint64 roomId) {
    const FlatSet<qint64> others = m_userIdsByRoomId.value(roomId).subtracted({userId});
    store(roomId, others);
    tell({userId}, roomId, {});
    // All members of a deleted room leave it one by one: the others are told when the last one has gone.
    const auto tellOthers = [this, roomId, count = others.size()] {
        const FlatSet<qint64> userIds = m_userIdsByRoomId.value(roomId);
        if (userIds.size() == count)
            tell(userIds, roomId, userIds);
    };
    QMetaObject::invokeMethod(this, tellOthers, Qt::QueuedConnection);
}

void RemoteControlAccessKeeper::onUserSessionCreated(const UserSession* userSession) {
    // The new session has no connection yet.
    QMetaObject::invokeMethod(
        this, [this, userSessionId = userSession->userSessionId()] { tellNewSession(userSessionId); },
        Qt::QueuedConnection);
}

void RemoteControlAccessKeeper::onUserSessionIsAboutToBeDestroyed(const UserSession* userSession) {
    if (userSession->userSessionId() == m_userSessionId)
        disableRemoteControlForAllUsers();
}

void RemoteControlAccessKeeper::tellNewSession(const QByteArray& userSessionId) const {
    const UserSession* userSession =
        m_server->userSessionPool()->findUserSessionByUserSessionId(userSessionId);
    if (!userSession)
        return;
    for (auto [roomId, userIds] : m_userIdsByRoomId.asKeyValueRange()) {
        if (userIds.contains(userSession->userId()))
            tell({userSession->userId()}, roomId, userIds);
    }
}

void RemoteControlAccessKeeper::tell(const FlatSet<qint64>& receiverUserIds, qint64 roomId,
                                     const FlatSet<qint64>& userIds) const {
    ConnectionSelector(m_server)
        .connectionsByUserIds(receiverUserIds)
        .sendToAll(RemoteControlEnabledEvent(m_userId, roomId, userIds));
}
