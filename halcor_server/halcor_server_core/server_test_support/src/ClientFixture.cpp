/*
 * Connects a client to a HalcorServer living in the same process and holds both ends of the link:
 * m_client receives the frames, and m_connection is the server's side. The constructor does the
 * handshake and can attach a user session without any log-in. The methods that take messages use
 * the server's side to send a marker and return what came before it.
 */
#include "ClientFixture.h"

#include "HalcorServer.h"
#include "ServerErrorEvent.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "WaitUntil.h"
#include "handshake_login_logout/HandshakeRequest.h"

#include <QCoreApplication>
#include <QSslSocket>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr int ProtocolVersion = 21;

} // namespace

// Without a user session the connection stays as it is after the handshake.
ClientFixture::ClientFixture(HalcorServer* server, const UserSession* userSession)
    : m_client(HostPort(u"127.0.0.1"_s, server->currentlyListeningHostPort().port())) {
    QObject::connect(
        &m_client, &ProtocolConnection::frameReceived, &m_client, [this](const QByteArray& data) {
            m_messages.append(QSharedPointer<NetworkMessage>(NetworkMessage::createFromByteArray(data)));
        });
    send(HandshakeRequest(1, ProtocolVersion, HostPort(), {}));

    // The first message the server reports shows which connection is this client's. The handler is
    // removed right after that, or a message from a later client would replace it.
    const auto received = QObject::connect(
        server, &HalcorServer::networkMessage, &m_client,
        [this](const NetworkMessage&, TcpConnection* connection) { m_connection = connection; });
    if (!waitUntil([this] { return !m_connection.isNull(); }))
        qFatal("The server does not answer.");
    QObject::disconnect(received);

    m_connection->setClientProtocolVersion(ProtocolVersion);
    if (userSession)
        m_connection->setUserSessionId(userSession->userSessionId());
    QCoreApplication::processEvents(); // what follows from that is told a turn later
    takeMessages();
}

// With room for a single byte the socket takes in next to nothing, so what the server sends has to
// wait.
void ClientFixture::stopReading() {
    m_client.findChild<QSslSocket*>()->setReadBufferSize(1);
}

QList<QSharedPointer<NetworkMessage>> ClientFixture::takeMessages() {
    // Messages keep their order, so everything else is here when this one is.
    const QString end = u"end of the messages"_s;
    // When the server's side is already gone no marker can be sent, and the wait below ends
    // because the client is no longer connected.
    if (m_connection)
        m_connection->sendToClient(ServerErrorEvent(end));

    const auto findEnd = [&] {
        return std::find_if(m_messages.begin(), m_messages.end(), [&](const auto& message) {
            const auto* error = dynamic_cast<const ServerErrorEvent*>(message.get());
            return error && error->explanation() == end;
        });
    };
    if (!waitUntil([&] { return findEnd() != m_messages.end() || !isConnected(); }))
        qFatal("The server's messages don't end.");

    const auto found = findEnd();
    const QList<QSharedPointer<NetworkMessage>> messages(m_messages.begin(), found);
    // The marker is removed too but never returned. Without one, found is already the end and must
    // not be moved further. Messages behind the marker stay for the next call.
    m_messages.erase(m_messages.begin(), found == m_messages.end() ? found : found + 1);
    return messages;
}

QStringList ClientFixture::takeMessageNames() {
    QStringList names;
    for (const auto& message : takeMessages())
        names.append(message->type().name());
    return names;
}

// Collects over as many rounds as it takes and returns everything, not just the wanted message.
// Others from the same round may follow it in the list.
QList<QSharedPointer<NetworkMessage>> ClientFixture::takeMessagesUntil(NetworkMessageType type) {
    QList<QSharedPointer<NetworkMessage>> messages;
    const auto isLast = [type](const auto& message) { return message->type() == type; };
    if (!waitUntil([&] { return std::ranges::any_of(messages += takeMessages(), isLast); }))
        qFatal("The server sends no %s.", qPrintable(type.name()));
    return messages;
}
