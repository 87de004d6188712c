/*
 * Sends an event to all connections of a user when one of the user's sessions begins, ends, gets a
 * connection or loses its last one. No slot sends from within the signal: each leaves that to a
 * zero timer, which fires in a later turn of the event loop. Creation and change look the session
 * up again by its id then, while the deletion works with values copied beforehand.
 */
#include "UserSessionInfoWatcher.h"

#include "ConnectionSelector.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionInfo.h"
#include "UserSessionPool.h"
#include "UserSessionUtil.h"
#include "user_session/UserSessionCreatedEvent.h"
#include "user_session/UserSessionDeletedEvent.h"
#include "user_session/UserSessionInfoChangedEvent.h"

#include <QTimer>

using namespace client_server_protocol;

namespace halcor_server_core_impl {

UserSessionInfoWatcher::UserSessionInfoWatcher(HalcorServer* server) : QObject(server), m_server(server) {
    const UserSessionPool* pool = server->userSessionPool();
    connect(pool, &UserSessionPool::userSessionCreated, this, &UserSessionInfoWatcher::onUserSessionCreated);
    connect(server->tcpConnectionPool(), &TcpConnectionPool::userSessionIdSet, this,
            &UserSessionInfoWatcher::onUserSessionIdSet);
    connect(pool, &UserSessionPool::userSessionIsAboutToBeDestroyed, this,
            &UserSessionInfoWatcher::onUserSessionIsAboutToBeDestroyed);
    connect(pool, &UserSessionPool::lastConnectionForUserSessionIsAboutToBeDestroyed, this,
            &UserSessionInfoWatcher::onLastConnectionForUserSessionIsAboutToBeDestroyed);
}

void UserSessionInfoWatcher::onUserSessionCreated(UserSession* userSession) {
    scheduleInfoEvent<UserSessionCreatedEvent>(userSession->userSessionId());
}

void UserSessionInfoWatcher::onUserSessionIdSet(TcpConnection* connection) {
    scheduleInfoEvent<UserSessionInfoChangedEvent>(connection->userSessionId());
}

// The user's id and the hash are copied now, because the session can't be asked any more when the
// timer fires. Its pointer must not be captured here.
void UserSessionInfoWatcher::onUserSessionIsAboutToBeDestroyed(UserSession* userSession) {
    QTimer::singleShot(0, this,
                       [this, userId = userSession->userId(), idHash = userSession->userSessionIdHash()] {
                           ConnectionSelector(m_server).connectionsByUserId(userId).sendToAll(
                               UserSessionDeletedEvent(idHash));
                       });
}

void UserSessionInfoWatcher::onLastConnectionForUserSessionIsAboutToBeDestroyed(UserSession* userSession) {
    scheduleInfoEvent<UserSessionInfoChangedEvent>(userSession->userSessionId());
}

// Can stay out of the header because its uses are all in this file.
template <class Event>
void UserSessionInfoWatcher::scheduleInfoEvent(const QByteArray& userSessionId) {
    QTimer::singleShot(0, this, [this, userSessionId] {
        const UserSession* userSession =
            m_server->userSessionPool()->findUserSessionByUserSessionId(userSessionId);
        // The info is made at sending time: if a session is created and connected in one turn,
        // both events carry the same, final state.
        if (userSession)
            ConnectionSelector(m_server)
                .connectionsByUserId(userSession->userId())
                .sendToAll(Event(UserSessionUtil::toUserSessionInfo(userSession)));
    });
}

} // namespace halcor_server_core_impl
