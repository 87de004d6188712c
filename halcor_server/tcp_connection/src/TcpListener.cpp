#include "TcpListener.h"

#include "ListenAddress.h"
#include "SslSocketLogger.h"
#include "TcpSocketProtocolResolver.h"

#include <QSslConfiguration>
#include <QSslSocket>
#include <QTimer>

#include <cstdlib>
#include <sys/resource.h>
#include <unistd.h>

using namespace Qt::StringLiterals;
using Protocol = TcpSocketProtocolResolver::Protocol;

namespace {

constexpr int Backlog = 1024;
constexpr int AcceptPauseMillis = 1000;
// Room for the longest header that is looked at, and no more until the client is known.
constexpr qint64 ReadBufferSize = 64 * 1024;

// Clients leave the last ones to the server's own files: without its journal SQLite stores nobody's messages.
constexpr rlim_t ReservedDescriptorCount = 100;

bool isReserved(qintptr descriptor) {
    rlimit limit;
    return getrlimit(RLIMIT_NOFILE, &limit) == 0 &&
           rlim_t(descriptor) + ReservedDescriptorCount >= limit.rlim_cur;
}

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
    connect(&m_encryptionTimer, &QTimer::timeout, this, &TcpListener::encryptNextSocket);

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
    if (isReserved(socketDescriptor)) {
        qCritical("Too many connections for the limit of open files, refusing a new one");
        ::close(int(socketDescriptor));
        return;
    }
    auto* socket = new QSslSocket;
    SslSocketLogger::attachTo(socket);
    if (!socket->setSocketDescriptor(socketDescriptor)) {
        qCritical() << "Failed to call QSslSocket::setSocketDescriptor(), socket descriptor:"
                    << socketDescriptor;
        socket->deleteLater();
        return;
    }
    socket->setReadBufferSize(ReadBufferSize);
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
        socket->setParent(this); // until its turn comes
        m_socketsToEncrypt.enqueue(socket);
        m_encryptionTimer.start();
        return;
    case Protocol::DataFrame:
        if (socket->isEncrypted())
            Q_EMIT newDataFrameConnection(socket);
        else
            refuse(socket, "DataFrame protocol on non-encrypted socket is not supported");
        return;
    case Protocol::Http:
        socket->setReadBufferSize(0);
        Q_EMIT newHttpConnection(socket);
        return;
    case Protocol::WebSocket:
        socket->setReadBufferSize(0);
        Q_EMIT newWebSocketConnection(socket);
        return;
    case Protocol::Undefined:
    case Protocol::Unknown:
        refuse(socket, "Unknown protocol on");
        return;
    }
}

// One a turn of the event loop: a handshake takes as long as hundreds of messages, and after a restart all
// clients come at once.
void TcpListener::encryptNextSocket() {
    QSslSocket* const socket = m_socketsToEncrypt.dequeue();
    if (m_socketsToEncrypt.isEmpty())
        m_encryptionTimer.stop();
    socket->setParent(nullptr);
    if (socket->state() == QAbstractSocket::ConnectedState)
        startEncryption(socket);
    else
        socket->deleteLater();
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
    QSslConfiguration configuration = socket->sslConfiguration();
    configuration.setPrivateKey(m_privateKey);
    configuration.setLocalCertificate(m_certificate);
    // No client has to show a certificate, so each would carry and sort hundreds of authorities for nothing.
    configuration.setCaCertificates({});
    socket->setSslConfiguration(configuration);
    socket->startServerEncryption();
    onIncomingConnection(socket);
}
