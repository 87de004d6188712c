/*
 * Exchanges sealed messages with the server over a connected UDP socket. seal() wraps what goes
 * out, and receive() unwraps what comes in and drops what is not for this session. takeMessages()
 * uses both: it sends a ping and gathers messages until the answer to that ping arrives, which
 * marks the end of what the server had sent before.
 */
#include "VoiceClient.h"

#include "Patience.h"
#include "ProtocolClient.h"
#include "UdpCryptKeyChangedEvent.h"
#include "diagnostics/ping/UdpPingRequest.h"

using namespace client_server_protocol;

namespace {

constexpr int PingIntervalMillis = 200;

} // namespace

VoiceClient::VoiceClient(const HostPort& server, const QByteArray& userSessionId,
                         const QByteArray& udpCryptKey)
    : m_userSessionId(userSessionId), m_udpCryptKey(udpCryptKey) {
    const QHostAddress address(server.host());
    // Servers under test get their ports from the same range, on the first address.
    if (address.protocol() == QHostAddress::IPv4Protocol)
        m_socket.bind(QHostAddress(QStringLiteral("127.0.0.2")));
    // As behind a router, nothing comes through from any other address.
    m_socket.connectToHost(address, server.port());
}

// Blocks until the client has the event with the key. The static cast rests on the type that is
// asked for here.
VoiceClient::VoiceClient(const HostPort& server, const QByteArray& userSessionId, ProtocolClient* client)
    : VoiceClient(server, userSessionId,
                  client->waitForMessage(NetworkMessageType::UdpCryptKeyChangedEvent)
                      .staticCast<const UdpCryptKeyChangedEvent>()
                      ->udpCryptKey()) {}

QList<VoiceClient::Message> VoiceClient::takeMessages() {
    const QDeadlineTimer deadline(PatienceMillis);
    QList<Message> messages;
    while (!deadline.hasExpired()) {
        // The session's key may not have come yet, and then nobody answers.
        const UdpPingRequest ping(Request::nextRequestId());
        send(ping);
        // After 200 ms of silence a new ping with a new id goes out, while the messages gathered
        // so far are kept. A late answer to an earlier ping neither ends the wait nor gets into
        // the result.
        while (m_socket.hasPendingDatagrams() || m_socket.waitForReadyRead(PingIntervalMillis)) {
            const Message message = receive();
            const auto* response = dynamic_cast<const UdpPingResponse*>(message.get());
            if (response && response->requestId() == ping.requestId())
                return messages;
            if (message && !response)
                messages.append(message);
        }
    }
    qFatal("The server does not answer pings.");
}

QByteArray VoiceClient::seal(const QByteArray& message) {
    // The session id travels only inside the encrypted part. Outside stands its hash, which can be
    // read without the key.
    ArgList inner;
    inner.appendByteArray(m_userSessionId);
    inner.appendByteArray(message);
    ArgList outer;
    outer.appendByteArray(NetworkMessage::userSessionIdHash(m_userSessionId));
    outer.appendByteArray(m_aesCrypt.encrypt(inner.data(), m_udpCryptKey));
    return outer.data();
}

// Null when the datagram is not for this client.
VoiceClient::Message VoiceClient::receive() {
    QByteArray datagram(m_socket.pendingDatagramSize(), Qt::Uninitialized);
    m_socket.readDatagram(datagram.data(), datagram.size());
    ArgList args;
    QByteArray userSessionId;
    QByteArray message;
    // What the server sends has no outer list with a hash: the whole datagram is encrypted, and
    // the list inside holds the session id, then the message.
    if (!ArgList::fromByteArray(m_aesCrypt.decrypt(datagram, m_udpCryptKey), &args) ||
        !args.getByteArray(0, &userSessionId) || userSessionId != m_userSessionId ||
        !args.getByteArray(1, &message))
        return Message();
    return Message(NetworkMessage::createFromByteArray(message));
}
