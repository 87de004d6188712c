#pragma once

#include "FlatSet.h"
#include "TcpConnectionList.h"

class ClientType;
class HalcorServer;
class UserSession;
class UserSessionPool;

// Finds the connections that an event must go to: of every session concerned the one
// bound last, so a client with several connections hears of everything once.
// Build it where you need it. While the server ends it finds nobody.
class ConnectionSelector {
public:
    explicit ConnectionSelector(HalcorServer* server) : m_server(server) {}

    // Null when there is no such session or its client is not connected.
    TcpConnection* findConnectionByUserSessionId(const QByteArray& userSessionId) const;
    TcpConnectionList connectionsByUserId(qint64 userId) const;
    TcpConnectionList connectionsByUserIds(const FlatSet<qint64>& userIds) const;
    TcpConnectionList connectionsByRoomId(qint64 roomId) const;
    // Of everybody who shares a room with the user.
    TcpConnectionList connectionsByMutualRooms(qint64 userId) const;
    // Of everybody who can see the user: the same, and all administrators.
    TcpConnectionList connectionsOfObservingUsers(qint64 userId) const;
    TcpConnectionList connectionForEveryUserSession() const;
    TcpConnectionList connectionsByClientType(const ClientType& clientType) const;

private:
    template <class... Filter>
    TcpConnectionList connectionsOf(QList<UserSession*> (UserSessionPool::*userSessions)(Filter...) const,
                                    const std::type_identity_t<Filter>&... filter) const;
    TcpConnectionList connectionsByUserSessions(const QList<UserSession*>& userSessions) const;

    HalcorServer* const m_server;
};
