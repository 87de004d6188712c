#include "ClientFixture.h"

#include "DataFrame.h"
#include "HalcorServer.h"
#include "ServerErrorEvent.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "handshake_login_logout/HandshakeRequest.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr int ProtocolVersion = 21;

} // namespace

ClientFixture::ClientFixture(HalcorServer* server, const UserSession* userSession) {
    m_socket.setPeerVerifyMode(QSslSocket::VerifyNone);
    m_socket.connectToHostEncrypted(u"127.0.0.1"_s, server->currentlyListeningHostPort().port());
    send(HandshakeRequest(1, ProtocolVersion, HostPort(), {}));

    const auto received = QObject::connect(
        server, &HalcorServer::networkMessage, &m_socket,
        [this](const NetworkMessage&, TcpConnection* connection) { m_connection = connection; });
    if (!QTest::qWaitFor([this] { return !m_connection.isNull(); }, 30'000))
        qFatal("The server does not answer.");
    QObject::disconnect(received);

    m_connection->setClientProtocolVersion(ProtocolVersion);
    if (userSession)
        m_connection->setUserSessionId(userSession->userSessionId());
    takeMessages();
}

void ClientFixture::send(const NetworkMessage& message) {
    m_socket.write(message.toFrame(false));
}

QList<QSharedPointer<NetworkMessage>> ClientFixture::takeMessages() {
    // Messages keep their order, so everything else is here when this one is.
    const QString end = u"end of the messages"_s;
    if (m_connection)
        m_connection->sendToClient(ServerErrorEvent(end));

    QList<QSharedPointer<NetworkMessage>> messages;
    const auto isEndReached = [&] {
        m_inBuffer += m_socket.readAll();
        for (auto frame = DataFrame::readFrom(&m_inBuffer, 8 << 20); !frame.isNull();
             frame = DataFrame::readFrom(&m_inBuffer, 8 << 20)) {
            const QSharedPointer<NetworkMessage> message(NetworkMessage::createFromByteArray(frame.data()));
            const auto* error = dynamic_cast<const ServerErrorEvent*>(message.get());
            if (error && error->explanation() == end)
                return true;
            messages.append(message);
        }
        return !isConnected();
    };
    if (!QTest::qWaitFor(isEndReached, 30'000))
        qFatal("The server's messages don't end.");
    return messages;
}

QStringList ClientFixture::takeMessageNames() {
    QStringList names;
    for (const auto& message : takeMessages())
        names.append(message->type().name());
    return names;
}
