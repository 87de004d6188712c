/*
 * Runs servers on local sockets and checks how they treat connections: whether port and clients
 * outlast a restart of the listeners, where sockets of other protocols go, and when the idle
 * countdown starts and stops.
 */
#include "HalcorServerIdleDetector.h"
#include "LogCapture.h"
#include "ServerFixture.h"
#include "TcpConnectionPool.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class HalcorServerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsItsPortAndItsClientsWhenItListensAgain() {
        ServerFixture server;
        ClientFixture before(server.get());
        const quint16 port = server->currentlyListeningHostPort().port();
        server->restartTcpUdpListeners();
        QCOMPARE(server->currentlyListeningHostPort().port(), port);
        const ClientFixture after(server.get());
        QVERIFY(after.connection());
        // The client from before the restart has to be connected still and to have heard nothing
        // of it.
        QCOMPARE(before.takeMessageNames(), QStringList());
        QVERIFY(before.isConnected());
    }

    void handsOnSocketsOfOtherProtocols() {
        ServerFixture server;
        std::unique_ptr<QTcpSocket> http;
        std::unique_ptr<QTcpSocket> webSocket;
        connect(server.get(), &HalcorServer::newHttpConnection, this,
                [&](QTcpSocket* socket) { http.reset(socket); });
        connect(server.get(), &HalcorServer::newWebSocketConnection, this,
                [&](QTcpSocket* socket) { webSocket.reset(socket); });
        QTcpSocket clients[2];
        for (QTcpSocket& client : clients)
            client.connectToHost(u"127.0.0.1"_s, server->currentlyListeningHostPort().port());
        // connectToHost() returns before the connection stands, and Qt keeps the written data
        // until then. Both requests are HTTP; the upgrade headers decide which signal hands over
        // the socket.
        clients[0].write("GET / HTTP/1.1\r\n\r\n");
        clients[1].write("GET / HTTP/1.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n\r\n");
        QTRY_VERIFY(http && webSocket);
        // The peer's port at the server is the client's local port, which shows that the sockets
        // weren't mixed up.
        QCOMPARE(http->peerPort(), clients[0].localPort());
        QCOMPARE(webSocket->peerPort(), clients[1].localPort());
    }

    void countsDownWhileNobodyIsConnected() {
        ServerFixture server;
        auto client = std::make_unique<ClientFixture>(server.get());
        LogCapture capture;
        QStringList log;
        // Adds the newly captured lines to the earlier ones, so the count covers the whole test so
        // far.
        const auto lineCount = [&](const QString& line) { return (log += capture.take()).count(line); };
        const HalcorServerIdleDetector detector(60, server->tcpConnectionPool(), nullptr);
        // With a client connected, the countdown mustn't start.
        QCOMPARE(lineCount(u"Idle timeout is set to 60 seconds."_s), 0);
        client.reset();
        QTRY_COMPARE(lineCount(u"Idle timeout is set to 60 seconds."_s), 1);
        client = std::make_unique<ClientFixture>(server.get());
        QCOMPARE(lineCount(u"Idle timeout canceled by incoming connection."_s), 1);
    }
};

REGISTER_TEST(HalcorServerTest)
#include "HalcorServerTest.moc"
