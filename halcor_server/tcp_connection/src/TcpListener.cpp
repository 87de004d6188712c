#include "TcpListener.h"

#include "ListenAddress.h"
#include "SslSocketLogger.h"
#include "TcpSocketProtocolResolver.h"

#include <QSslSocket>
#include <QTimer>

#include <cstdlib>

using namespace Qt::StringLiterals;
using Protocol = TcpSocketProtocolResolver::Protocol;

namespace {

constexpr int Backlog = 1024;
constexpr int AcceptPauseMillis = 1000;

void refuse(QSslSocket* socket, const char* reason) {
    qCritical() << reason << socket->peerAddress().toString();
    socket->deleteLater();
}

} // namespace

TcpListener::TcpListener(const HostPort& hostPort, const QSslCertificate& certificate,
                         const QSslKey& privateKey, QObject* parent)
    : QTcpServer(parent), m_certificate(certificate), m_privateKey(privateKey) {
    qDebug() << "Preparing TcpListener, address:" << hostPort.toHostPortString() << "...";
    setListenBacklogSize(Backlog);
    connect(this, &QTcpServer::acceptError, this, &TcpListener::onAcceptError);

    const QHostAddress address = ListenAddress::fromHost(hostPort.host());
    if (address.isNull() || !listen(address, hostPort.port())) {
        const QString error = address.isNull() ? u"The host is not an IP address"_s : errorString();
        qCritical() << "Error in TcpListener, address:" << hostPort.toHostPortString() << ", error:" << error;
        std::exit(-1);
    }
    qDebug() << "TcpListener is waiting for incoming connections, address:"
             << HostPort(serverAddress().toString(), serverPort()).toHostPortString() << "...";
}

void TcpListener::incomingConnection(qintptr socketDescriptor) {
    auto* socket = new QSslSocket;
    SslSocketLogger::attachTo(socket);
    if (!socket->setSocketDescriptor(socketDescriptor)) {
        qCritical() << "Failed to call QSslSocket::setSocketDescriptor(), socket descriptor:"
                    << socketDescriptor;
        socket->deleteLater();
        return;
    }
    // Otherwise small events wait for the acknowledgement of the ones before.
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    onIncomingConnection(socket);
}

// Qt stops accepting for good after an error, and running out of files passes.
void TcpListener::onAcceptError() {
    qCritical() << "Cannot accept a connection:" << errorString();
    QTimer::singleShot(AcceptPauseMillis, this, &QTcpServer::resumeAccepting);
}

void TcpListener::onIncomingConnection(QSslSocket* socket) {
    const auto* resolver = new TcpSocketProtocolResolver(socket, this);
    connect(resolver, &TcpSocketProtocolResolver::resolved, this,
            &TcpListener::onIncomingConnectionProtocolResolved);
}

void TcpListener::onIncomingConnectionProtocolResolved() {
    auto* const resolver = static_cast<TcpSocketProtocolResolver*>(sender());
    QSslSocket* const socket = resolver->takeSocket();
    resolver->deleteLater();
    if (!socket)
        return;

    switch (resolver->protocol()) {
    case Protocol::Ssl:
        startEncryption(socket);
        return;
    case Protocol::DataFrame:
        if (socket->isEncrypted())
            Q_EMIT newDataFrameConnection(socket);
        else
            refuse(socket, "DataFrame protocol on non-encrypted socket is not supported");
        return;
    case Protocol::Http:
        Q_EMIT newHttpConnection(socket);
        return;
    case Protocol::WebSocket:
        Q_EMIT newWebSocketConnection(socket);
        return;
    case Protocol::Undefined:
    case Protocol::Unknown:
        refuse(socket, "Unknown protocol on");
        return;
    }
}

void TcpListener::startEncryption(QSslSocket* socket) {
    if (socket->isEncrypted()) {
        qCritical("Trying to initiate SSL-Handshake on already encrypted socket, aborting connection...");
        socket->deleteLater();
        return;
    }
    if (m_certificate.isNull() || m_privateKey.isNull()) {
        qCritical("Failed to initiate SSL-Handshake, m_certificate or/and m_privateKey are NULLs");
        socket->deleteLater();
        return;
    }
    socket->setPrivateKey(m_privateKey);
    socket->setLocalCertificate(m_certificate);
    socket->startServerEncryption();
    onIncomingConnection(socket);
}
