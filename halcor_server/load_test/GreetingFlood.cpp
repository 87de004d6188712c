#include "GreetingFlood.h"

#include "Patience.h"

#include <QElapsedTimer>
#include <QSslSocket>
#include <QTcpServer>

#include <deque>
#include <memory>

namespace {

constexpr int IntervalMillis = 10;
constexpr size_t OpenCount = 500;

QByteArray recordGreeting() {
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    QSslSocket client;
    client.connectToHostEncrypted(QStringLiteral("127.0.0.1"), server.serverPort());
    client.waitForEncrypted(100); // in vain
    if (!server.waitForNewConnection(PatienceMillis))
        qFatal("Nobody greets.");
    QTcpSocket* const socket = server.nextPendingConnection();
    socket->waitForReadyRead(PatienceMillis);
    return socket->readAll();
}

} // namespace

GreetingFlood::GreetingFlood(const HostPort& server) : m_server(server) {
    start();
}

GreetingFlood::~GreetingFlood() {
    requestInterruption();
    wait();
}

void GreetingFlood::run() {
    const QByteArray greeting = recordGreeting();
    std::deque<std::unique_ptr<QTcpSocket>> sockets;
    QElapsedTimer timer;
    timer.start();
    for (int count = 1; !isInterruptionRequested(); ++count) {
        QTcpSocket* const socket = sockets.emplace_back(std::make_unique<QTcpSocket>()).get();
        socket->connectToHost(m_server.host(), m_server.port());
        socket->waitForConnected(PatienceMillis);
        socket->write(greeting);
        socket->waitForBytesWritten(PatienceMillis);
        if (sockets.size() > OpenCount)
            sockets.pop_front();
        msleep(qMax<qint64>(0, count * IntervalMillis - timer.elapsed()));
    }
}
