/*
 * Logs many clients in at once and keeps their connections alive afterwards. Each client is an
 * object on one of the threads, and comeBack gives it a new connection whenever one ends before
 * the login has succeeded.
 */
#include "Crowd.h"

#include "ProtocolClient.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QtEndian>

using namespace client_server_protocol;

namespace {

constexpr int ProtocolVersion = 21;

bool isLogin(const QByteArray& data) {
    if (qFromLittleEndian<quint16>(data.constData()) != NetworkMessageType::LoginResponse)
        return false;
    const std::unique_ptr<NetworkMessage> response(NetworkMessage::createFromByteArray(data));
    // A login answered with anything but Success ends the whole program. Only a connection that
    // ends leads to another try.
    if (static_cast<const LoginResponse&>(*response).status() != LoginResponseStatus::Success)
        qFatal("Refused: %s", qPrintable(response->toString()));
    return true;
}

} // namespace

void Crowd::logIn(const QStringList& userNames) {
    // Counted before any client starts, so that areAllIn cannot be true too early.
    m_missingCount += userNames.size();
    for (const QString& userName : userNames)
        m_threads.start([this, userName](QObject* client) { comeBack(client, userName); });
}

void Crowd::comeBack(QObject* client, const QString& userName) {
    auto* connection = new ProtocolConnection(m_server, client);
    QObject::connect(connection, &ProtocolConnection::frameReceived, connection,
                     [this, connection, client](const QByteArray& data) {
                         if (!isLogin(data))
                             return;
                         // Removes the handler of ended below, whose context is the client.
                         // Otherwise a connection lost later would log in again and be counted
                         // down twice.
                         connection->disconnect(client);
                         connection->keepAlive();
                         --m_missingCount;
                     });
    QObject::connect(connection, &ProtocolConnection::ended, client, [this, connection, client, userName] {
        connection->deleteLater();
        comeBack(client, userName);
    });
    connection->send(HandshakeRequest(Request::nextRequestId(), ProtocolVersion, m_server, {}));
    connection->send(LoginRequest(Request::nextRequestId(), userName, ProtocolClient::defaultPassword(),
                                  ClientType::LinuxDesktop, QString(), true));
}
