#include "GreetingFlood.h"

#include <QSslSocket>
#include <QTcpServer>
#include <QTimer>

#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr auto Interval = 10ms;
constexpr auto OpenTime = 5s;

QByteArray recordGreeting() {
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    QSslSocket client;
    client.connectToHostEncrypted(QStringLiteral("127.0.0.1"), server.serverPort());
    client.waitForEncrypted(1000); // in vain
    QTcpSocket* const socket = server.waitForNewConnection(0) ? server.nextPendingConnection() : nullptr;
    if (!socket || !socket->waitForReadyRead(0))
        qFatal("Nobody greets.");
    return socket->readAll();
}

} // namespace

GreetingFlood::GreetingFlood(const HostPort& server) {
    m_threads.start([server, greeting = recordGreeting()](QObject* client) {
        auto* timer = new QTimer(client);
        timer->callOnTimeout([client, server, greeting] {
            auto* socket = new QTcpSocket(client);
            socket->connectToHost(server.host(), server.port());
            socket->write(greeting);
            QTimer::singleShot(OpenTime, socket, &QObject::deleteLater);
        });
        timer->start(Interval);
    });
}
