#pragma once

#include "AesCrypt.h"
#include "HostPort.h"
#include "core/NetworkMessage.h"

#include <QDeadlineTimer>
#include <QUdpSocket>

class ProtocolClient;

// The voice side of a logged-in client: its datagrams, sealed with the session's key. It needs no event loop.
class VoiceClient {
public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Message = QSharedPointer<const NetworkMessage>;

    // The server's address is one at which this client is to reach it, never 0.0.0.0.
    VoiceClient(const HostPort& server, const QByteArray& userSessionId, const QByteArray& udpCryptKey);
    // With the key that the session's other side is told.
    VoiceClient(const HostPort& server, const QByteArray& userSessionId, ProtocolClient* client);

    void send(const NetworkMessage& message) { sendDatagram(seal(message.toByteArray(false))); }
    // Everything that the server has sent up to now and since the last call. Also makes it know where this
    // client is. Ends the process when the server does not answer.
    QList<Message> takeMessages();

    // A whole datagram around the bytes of a message.
    QByteArray seal(const QByteArray& message);
    void sendDatagram(const QByteArray& datagram) { m_socket.write(datagram); }
    int socketDescriptor() const { return int(m_socket.socketDescriptor()); }

private:
    Message receive();

    const QByteArray m_userSessionId;
    const QByteArray m_udpCryptKey;
    AesCrypt m_aesCrypt;
    QUdpSocket m_socket;
};
