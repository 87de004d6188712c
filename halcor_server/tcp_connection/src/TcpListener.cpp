#include "TcpListener.h"

#include "EpollEventDispatcher.h"
#include "HandshakeWorker.h"
#include "ListenAddress.h"
#include "WorkerThread.h"

#include <QSslCipher>
#include <QTimer>

#include <cstdlib>
#include <sys/resource.h>
#include <unistd.h>

using namespace Qt::StringLiterals;
using tcp_connection_impl::HandshakeWorker;
using Protocol = HandshakeWorker::Protocol;

namespace {

constexpr int Backlog = 1024;
constexpr int AcceptPauseMillis = 1000;
// Clients leave the last ones to the server's own files: without its journal SQLite stores nobody's messages.
constexpr rlim_t ReservedDescriptorCount = 100;

bool isReserved(qintptr descriptor) {
    rlimit limit;
    return getrlimit(RLIMIT_NOFILE, &limit) == 0 &&
           rlim_t(descriptor) + ReservedDescriptorCount >= limit.rlim_cur;
}

QSslConfiguration sslConfiguration(const QSslCertificate& certificate, const QSslKey& privateKey) {
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.setPrivateKey(privateKey);
    configuration.setLocalCertificate(certificate);
    // Nobody needs a client's certificate, and checking a long chain of them takes as long as ten handshakes.
    configuration.setPeerVerifyMode(QSslSocket::VerifyNone);
    // Without this each client would still carry and sort hundreds of authorities.
    configuration.setCaCertificates({});
    // With this key exchange the server would compute its part when the client likes, not when it is its
    // turn.
    QList<QSslCipher> ciphers = configuration.ciphers();
    ciphers.removeIf([](const QSslCipher& cipher) { return cipher.keyExchangeMethod() == "RSA"_L1; });
    configuration.setCiphers(ciphers);
    return configuration;
}

} // namespace

TcpListener::TcpListener(const HostPort& hostPort, const QSslCertificate& certificate,
                         const QSslKey& privateKey, QObject* parent)
    : QTcpServer(parent) {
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
    startHandshakeThreads(sslConfiguration(certificate, privateKey));
}

TcpListener::~TcpListener() = default;

void TcpListener::incomingConnection(qintptr socketDescriptor) {
    if (isReserved(socketDescriptor)) {
        qCritical("Too many connections for the limit of open files, refusing a new one");
        ::close(int(socketDescriptor));
        return;
    }
    HandshakeWorker* const worker = m_handshakeWorkers[m_nextWorker++ % m_handshakeWorkers.size()];
    QMetaObject::invokeMethod(worker, [=] { worker->accept(socketDescriptor); });
}

// Qt stops accepting for good after an error, and running out of files passes.
void TcpListener::onAcceptError() {
    qCritical() << "Cannot accept a connection:" << errorString();
    QTimer::singleShot(AcceptPauseMillis, this, &QTcpServer::resumeAccepting);
}

void TcpListener::startHandshakeThreads(const QSslConfiguration& configuration) {
    const auto receive = [this](QSslSocket* socket, Protocol protocol) {
        if (protocol == Protocol::DataFrame)
            Q_EMIT newDataFrameConnection(socket);
        else if (protocol == Protocol::Http)
            Q_EMIT newHttpConnection(socket);
        else
            Q_EMIT newWebSocketConnection(socket);
    };
    // The other cores are for those who are connected already.
    for (int count = std::max(QThread::idealThreadCount() / 2, 1); count > 0; --count) {
        m_handshakeWorkers.push_back(new HandshakeWorker(configuration, this, receive));
        m_handshakeThreads.push_back(std::make_unique<WorkerThread>(
            u"HandshakeThread"_s, m_handshakeWorkers.back(), new EpollEventDispatcher));
    }
}
