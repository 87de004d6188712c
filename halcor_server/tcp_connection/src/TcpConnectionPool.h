#pragma once

#include "TcpConnectionList.h"

#include <QHash>

#include <memory>

namespace tcp_connection_impl {
class TaskRounds;
}

// All live connections, found by their id or by the user session they are bound to.
class TcpConnectionPool : public QObject {
    Q_OBJECT

public:
    explicit TcpConnectionPool(QObject* parent);
    ~TcpConnectionPool() override;

    // Takes the socket over.
    void createConnection(QSslSocket* socket);

    // Null when there is none.
    TcpConnection* findConnectionByConnectionId(const QByteArray& connectionId) const;
    // The most recently bound one; null when there is none.
    TcpConnection* findConnectionByUserSessionId(const QByteArray& userSessionId) const;
    // The most recently bound first.
    TcpConnectionList connectionsByUserSessionId(const QByteArray& userSessionId) const;
    TcpConnectionList connections() const;
    // What the server keeps for all clients, each answer once.
    static qint64 memorySize();
    qsizetype connectionCount() const { return m_connectionsByConnectionId.size(); }

Q_SIGNALS:
    void connectionCreated(TcpConnection* connection);
    void userSessionIdSet(TcpConnection* connection);
    // The connection can still be found here, and no longer when connectionDestroyed() comes.
    void connectionIsAboutToBeDestroyed(TcpConnection* connection);
    void connectionDestroyed();
    // The message lives as long as the call.
    void networkMessage(const client_server_protocol::NetworkMessage& networkMessage,
                        TcpConnection* signalSender);

private:
    void onUserSessionIdSet(TcpConnection* signalSender);
    void onConnectionIsAboutToBeDestroyed(TcpConnection* connection);

    const std::unique_ptr<tcp_connection_impl::TaskRounds> m_taskRounds;
    QHash<QByteArray, TcpConnection*> m_connectionsByConnectionId;
    QMultiHash<QByteArray, TcpConnection*> m_connectionsByUserSessionId;
};
