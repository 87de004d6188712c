#include "HandshakeWorker.h"

#include "SslSocketLogger.h"

#include <QSslKey>

#include <netinet/in.h>
#include <netinet/tcp.h>

namespace tcp_connection_impl {

namespace {

// Room for the longest header that is looked at, and no more until the client is known.
constexpr qint64 ReadBufferSize = 64 * 1024;
// Of what the system takes for a client before it can be sent.
constexpr int MaxSizeAhead = 128 * 1024;

void logRefusal(const char* reason, const QSslSocket& socket) {
    qCritical() << reason << socket.peerAddress().toString();
}

} // namespace

HandshakeWorker::HandshakeWorker(const QSslConfiguration& configuration, QObject* receiver,
                                 const Receive& receive)
    : m_configuration(configuration),
      m_receiver(receiver),
      m_receive(receive),
      m_encryptionTimer(this),
      m_hesitantClients(this) {
    connect(&m_encryptionTimer, &QTimer::timeout, this, &HandshakeWorker::startNextEncryption);
}

void HandshakeWorker::accept(qintptr socketDescriptor) {
    auto socket = std::make_unique<QSslSocket>();
    SslSocketLogger::attachTo(socket.get());
    if (!socket->setSocketDescriptor(socketDescriptor)) {
        qCritical() << "Failed to call QSslSocket::setSocketDescriptor(), socket descriptor:"
                    << socketDescriptor;
        return;
    }
    socket->setReadBufferSize(ReadBufferSize);
    // Otherwise small events wait for the acknowledgement of the ones before.
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    // Otherwise the system takes up to 4 MB ahead, and on a slow line texts wait behind all of that.
    ::setsockopt(int(socketDescriptor), IPPROTO_TCP, TCP_NOTSENT_LOWAT, &MaxSizeAhead, sizeof(MaxSizeAhead));
    resolveProtocol(std::move(socket));
}

void HandshakeWorker::resolveProtocol(std::unique_ptr<QSslSocket> socket) {
    auto* resolver = new TcpSocketProtocolResolver(std::move(socket), this);
    connect(resolver, &TcpSocketProtocolResolver::resolved, this,
            [this, resolver] { onProtocolResolved(resolver); });
}

void HandshakeWorker::onProtocolResolved(TcpSocketProtocolResolver* resolver) {
    const Protocol protocol = resolver->protocol();
    if (protocol == Protocol::Ssl && !resolver->socket().isEncrypted()) {
        // It keeps the socket until its turn comes or its time is over.
        m_greetings.append(networkIdOf(resolver->socket().peerAddress()), resolver);
        m_encryptionTimer.start();
        return;
    }
    resolver->deleteLater();
    std::unique_ptr<QSslSocket> socket = resolver->takeSocket();

    switch (protocol) {
    case Protocol::Ssl:
        qCritical("Trying to initiate SSL-Handshake on already encrypted socket, aborting connection...");
        return;
    case Protocol::DataFrame:
        if (socket->isEncrypted())
            handOver(std::move(socket), protocol);
        else
            logRefusal("DataFrame protocol on non-encrypted socket is not supported", *socket);
        return;
    case Protocol::Http:
    case Protocol::WebSocket:
        socket->setReadBufferSize(0);
        handOver(std::move(socket), protocol);
        return;
    case Protocol::Undefined:
    case Protocol::Unknown:
        logRefusal("Unknown protocol on", *socket);
        return;
    }
}

// A turn each: the sockets that are already encrypted, and those that have yet to greet, are served in
// between.
void HandshakeWorker::startNextEncryption() {
    const std::unique_ptr<TcpSocketProtocolResolver> resolver(m_greetings.takeNext());
    if (m_greetings.isEmpty())
        m_encryptionTimer.stop();
    if (resolver && resolver->socket().state() == QAbstractSocket::ConnectedState)
        startEncryption(resolver->takeSocket());
}

void HandshakeWorker::startEncryption(std::unique_ptr<QSslSocket> socket) {
    if (m_configuration.localCertificate().isNull() || m_configuration.privateKey().isNull()) {
        qCritical("Failed to initiate SSL-Handshake, m_certificate or/and m_privateKey are NULLs");
        return;
    }
    socket->setSslConfiguration(m_configuration);
    socket->startServerEncryption();
    m_hesitantClients.watch(socket.get());
    resolveProtocol(std::move(socket));
}

// What is under way when the receiver goes, goes with it.
void HandshakeWorker::handOver(std::unique_ptr<QSslSocket> socket, Protocol protocol) {
    socket->moveToThread(m_receiver->thread());
    QMetaObject::invokeMethod(
        m_receiver,
        [receive = m_receive, socket = std::move(socket), protocol]() mutable {
            receive(socket.release(), protocol);
        },
        Qt::QueuedConnection);
}

} // namespace tcp_connection_impl
