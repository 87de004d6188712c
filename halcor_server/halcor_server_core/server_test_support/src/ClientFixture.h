#pragma once

#include "TcpConnection.h"

#include <QPointer>
#include <QSslSocket>

class HalcorServer;
class UserSession;

// A client with a real connection to the server, which has shaken hands.
class ClientFixture {
public:
    using NetworkMessage = client_server_protocol::NetworkMessage;

    // Binds the connection to the session, when there is one.
    explicit ClientFixture(HalcorServer* server, const UserSession* userSession = nullptr);

    // The server's side; null when that is gone.
    TcpConnection* connection() const { return m_connection; }
    bool isConnected() const { return m_socket.state() == QAbstractSocket::ConnectedState; }
    void disconnect() { m_socket.disconnectFromHost(); }

    void send(const NetworkMessage& message);
    // Everything that the server has sent up to now and since the last call.
    QList<QSharedPointer<NetworkMessage>> takeMessages();
    QStringList takeMessageNames();

private:
    QSslSocket m_socket;
    QByteArray m_inBuffer;
    QPointer<TcpConnection> m_connection;
};
