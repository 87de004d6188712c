/*
 * Finds receivers in two steps: a filter picks user sessions from the session pool, then the
 * connection pool is asked for the connection of each. Questions about rooms are first turned into
 * sets of user ids by the engine and then take the same path. Nothing is cached, so a result holds
 * for the moment of the call.
 */
#include "ConnectionSelector.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"

TcpConnection* ConnectionSelector::findConnectionByUserSessionId(const QByteArray& userSessionId) const {
    const UserSessionPool* pool = m_server->userSessionPool();
    // The server's destructor clears the session pool before the connection pool, so a null here
    // ends the search before the other pool is touched.
    if (!pool || !pool->findUserSessionByUserSessionId(userSessionId))
        return nullptr;
    return m_server->tcpConnectionPool()->findConnectionByUserSessionId(userSessionId);
}

TcpConnectionList ConnectionSelector::connectionsByUserId(qint64 userId) const {
    return connectionsOf(&UserSessionPool::userSessionsByUserId, userId);
}

TcpConnectionList ConnectionSelector::connectionsByUserIds(const FlatSet<qint64>& userIds) const {
    return connectionsOf(&UserSessionPool::userSessionsByUserIds, userIds);
}

TcpConnectionList ConnectionSelector::connectionsByRoomId(qint64 roomId) const {
    return connectionsByUserIds(m_server->engine()->userEngine()->userIdsByRoomId(roomId));
}

TcpConnectionList ConnectionSelector::connectionsByMutualRooms(qint64 userId) const {
    return connectionsByUserIds(m_server->engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId));
}

TcpConnectionList ConnectionSelector::connectionsOfObservingUsers(qint64 userId) const {
    FlatSet<qint64> userIds = m_server->engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId);
    // United as a set, so an administrator who also shares a room with the user counts once.
    userIds.unite(m_server->engine()->userEngine()->allUsers().usersByAdminRole(true).userIds());
    return connectionsByUserIds(userIds);
}

TcpConnectionList ConnectionSelector::connectionForEveryUserSession() const {
    return connectionsOf(&UserSessionPool::allUserSessions);
}

TcpConnectionList ConnectionSelector::connectionsByClientType(const ClientType& clientType) const {
    return connectionsOf(&UserSessionPool::userSessionsByClientType, clientType);
}

// Taking the pool's getter as a member pointer keeps the check for a missing pool in one place.
// type_identity_t leaves the arguments out of the deduction: Filter comes from the getter's
// signature alone, as a getter that takes a reference would otherwise clash with the plain type
// deduced from the argument.
template <class... Filter>
TcpConnectionList
ConnectionSelector::connectionsOf(QList<UserSession*> (UserSessionPool::*userSessions)(Filter...) const,
                                  const std::type_identity_t<Filter>&... filter) const {
    const UserSessionPool* pool = m_server->userSessionPool();
    return pool ? connectionsByUserSessions((pool->*userSessions)(filter...)) : TcpConnectionList();
}

// Different sessions never share a connection, so the result holds none twice.
TcpConnectionList
ConnectionSelector::connectionsByUserSessions(const QList<UserSession*>& userSessions) const {
    TcpConnectionList result;
    result.reserve(userSessions.size());
    for (const UserSession* userSession : userSessions) {
        TcpConnection* connection =
            m_server->tcpConnectionPool()->findConnectionByUserSessionId(userSession->userSessionId());
        // A session may exist while its client is not connected; it is left out, so the result can
        // be shorter than the list of sessions.
        if (connection)
            result.append(connection);
    }
    return result;
}
