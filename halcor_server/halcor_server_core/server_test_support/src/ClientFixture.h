#pragma once

#include "ProtocolConnection.h"
#include "TcpConnection.h"

#include <QPointer>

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
    bool isConnected() const { return m_client.isConnected(); }
    // What it is sent from now on stays with the server.
    void stopReading();
    void disconnect() { m_client.disconnectFromServer(); }

    void send(const NetworkMessage& message) { m_client.send(message); }
    // Forgets what comes with the answer.
    template <class ResponseType>
    ResponseType ask(const NetworkMessage& request) {
        send(request);
        for (const auto& message : takeMessagesUntil(ResponseType().type())) {
            if (const auto* response = dynamic_cast<const ResponseType*>(message.get()))
                return *response;
        }
        Q_UNREACHABLE();
    }
    // Everything that the server has sent up to now and since the last call.
    QList<QSharedPointer<NetworkMessage>> takeMessages();
    QStringList takeMessageNames();
    // Waits until a message of this type is among them.
    QList<QSharedPointer<NetworkMessage>> takeMessagesUntil(client_server_protocol::NetworkMessageType type);

private:
    ProtocolConnection m_client;
    QList<QSharedPointer<NetworkMessage>> m_messages;
    QPointer<TcpConnection> m_connection;
};
