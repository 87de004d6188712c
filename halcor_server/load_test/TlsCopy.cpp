#include "TlsCopy.h"

#include "Patience.h"
#include "SslCertificateFactory.h"

#include <QElapsedTimer>
#include <QSslSocket>
#include <QTcpServer>
#include <QThread>

#include <memory>

namespace {

constexpr qint64 BlockSize = 64 * 1024;
constexpr qint64 MaxUnsentSize = 16 * BlockSize;

// Qt's own server gives out a connection only from an event loop.
class TlsServer : public QTcpServer {
    void incomingConnection(qintptr socketDescriptor) override {
        const SslCertificate certificate = SslCertificateFactory::createSelfSignedCertificate();
        auto* socket = new QSslSocket(this);
        socket->setSocketDescriptor(socketDescriptor);
        socket->setLocalCertificate(certificate.certificate);
        socket->setPrivateKey(certificate.privateKey);
        socket->startServerEncryption();
        addPendingConnection(socket);
    }
};

void send(quint16 port, qint64 size) {
    QSslSocket socket;
    socket.setPeerVerifyMode(QSslSocket::VerifyNone);
    socket.connectToHostEncrypted(QStringLiteral("127.0.0.1"), port);
    if (!socket.waitForEncrypted(PatienceMillis))
        qFatal("Nobody listens: %s", qPrintable(socket.errorString()));
    socket.setSocketOption(QAbstractSocket::LowDelayOption, 1);
    const QByteArray block(BlockSize, 'x');
    for (; size > 0; size -= BlockSize) {
        socket.write(block);
        while (socket.bytesToWrite() + socket.encryptedBytesToWrite() > MaxUnsentSize) {
            if (!socket.waitForBytesWritten(PatienceMillis))
                qFatal("The copy does not go on: %s", qPrintable(socket.errorString()));
        }
    }
    socket.disconnectFromHost();
    socket.waitForDisconnected(PatienceMillis);
}

} // namespace

double measureTlsCopy(qint64 size) {
    TlsServer server;
    server.listen(QHostAddress::LocalHost);

    const std::unique_ptr<QThread> sender(
        QThread::create([port = server.serverPort(), size] { send(port, size); }));
    sender->start();
    if (!server.waitForNewConnection(PatienceMillis))
        qFatal("Nobody copies.");
    QTcpSocket* const socket = server.nextPendingConnection();
    QElapsedTimer timer;
    timer.start();
    for (qint64 receivedSize = 0; receivedSize < size; receivedSize += socket->readAll().size()) {
        if (socket->bytesAvailable() == 0 && !socket->waitForReadyRead(PatienceMillis))
            qFatal("The copy does not go on: %s", qPrintable(socket->errorString()));
    }
    const qint64 time = timer.nsecsElapsed();
    sender->wait();
    return double(size) * 1e9 / double(time);
}
