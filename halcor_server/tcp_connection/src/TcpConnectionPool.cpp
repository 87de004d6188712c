/*
 * Registers each new connection by its id at creation, adds it to the session index once its user
 * session id is set, and takes it out when it announces its destruction. Its signals drive this
 * bookkeeping, and the pool passes them on as its own, so listeners need not connect to single
 * connections.
 */
#include "TcpConnectionPool.h"

#include "ClientMemory.h"
#include "TaskRounds.h"

TcpConnectionPool::TcpConnectionPool(QObject* parent)
    : QObject(parent), m_taskRounds(std::make_unique<tcp_connection_impl::TaskRounds>()) {}

// Defined here because the unique_ptr needs the complete TaskRounds to delete it.
TcpConnectionPool::~TcpConnectionPool() = default;

void TcpConnectionPool::createConnection(QSslSocket* socket) {
    auto* connection = new TcpConnection(socket, m_taskRounds.get(), this);
    m_connectionsByConnectionId.insert(connection->connectionId(), connection);
    connect(connection, &TcpConnection::networkMessage, this, &TcpConnectionPool::networkMessage);
    // Deletion waits for the event loop, so slots still running for this signal keep a valid
    // object.
    connect(connection, &TcpConnection::disconnectedFromHost, connection, &QObject::deleteLater);
    connect(connection, &TcpConnection::userSessionIdSet, this, &TcpConnectionPool::onUserSessionIdSet);
    connect(connection, &TcpConnection::isAboutToBeDestroyed, this,
            &TcpConnectionPool::onConnectionIsAboutToBeDestroyed);
    // Comes after the insert, so receivers can already find the connection by its id.
    Q_EMIT connectionCreated(connection);
}

TcpConnection* TcpConnectionPool::findConnectionByConnectionId(const QByteArray& connectionId) const {
    return m_connectionsByConnectionId.value(connectionId);
}

TcpConnection* TcpConnectionPool::findConnectionByUserSessionId(const QByteArray& userSessionId) const {
    return m_connectionsByUserSessionId.value(userSessionId);
}

TcpConnectionList TcpConnectionPool::connectionsByUserSessionId(const QByteArray& userSessionId) const {
    // An unknown id gives an empty range, and so an empty list.
    const auto [begin, end] = m_connectionsByUserSessionId.equal_range(userSessionId);
    return TcpConnectionList(begin, end);
}

TcpConnectionList TcpConnectionPool::connections() const {
    return TcpConnectionList(m_connectionsByConnectionId.begin(), m_connectionsByConnectionId.end());
}

qint64 TcpConnectionPool::memorySize() {
    return tcp_connection_impl::ClientMemory::totalSize();
}

void TcpConnectionPool::onUserSessionIdSet(TcpConnection* connection) {
    m_connectionsByUserSessionId.insert(connection->userSessionId(), connection);
    Q_EMIT userSessionIdSet(connection);
}

void TcpConnectionPool::onConnectionIsAboutToBeDestroyed(TcpConnection* connection) {
    Q_EMIT connectionIsAboutToBeDestroyed(connection);
    m_connectionsByConnectionId.remove(connection->connectionId());
    // Removes only this pair: other connections of the same session stay.
    m_connectionsByUserSessionId.remove(connection->userSessionId(), connection);
    Q_EMIT connectionDestroyed();
}
