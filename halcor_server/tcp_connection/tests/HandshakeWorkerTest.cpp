#include "HandshakeWorker.h"
#include "GreenTimer.h"
#include "TestRegistry.h"
#include "TlsClient.h"

#include <QTcpServer>

using namespace Qt::StringLiterals;
using tcp_connection_impl::HandshakeWorker;
using tcp_connection_impl::TcpSocketProtocolResolver;

namespace {

// The shortest that the server answers: one cipher, one curve and one way to sign.
const QByteArray greeting = QByteArray::fromHex("160301003f0100003b0303") + QByteArray(32, 'r') +
                            QByteArray::fromHex("000002c02f01000010000d000400020401000a00040002001d");

// Puts the five bytes of a TLS record header before the content. The length takes two of them, the
// high byte first: 20 bytes of content give 0 and 20.
QByteArray record(const QByteArray& content) {
    return QByteArray::fromHex("160301") + char(content.size() >> 8) + char(content.size()) + content;
}

// Without a key the server asks for another greeting.
QByteArray modernGreeting(bool hasKey) {
    const QByteArray body = QByteArray::fromHex("0303") + QByteArray(32, 'r') +
                            QByteArray::fromHex("00000213010100") +
                            QByteArray::fromHex(hasKey ? "0041" : "001d") +
                            QByteArray::fromHex("000d000400020804000a00040002001d002b0003020304") +
                            (hasKey ? QByteArray::fromHex("003300260024001d0020") + QByteArray(32, 'k')
                                    : QByteArray::fromHex("003300020000"));
    // Only the last byte of the length is filled in, so the body must stay shorter than 256 bytes,
    // as both variants do.
    return QByteArray::fromHex("010000") + char(body.size()) + body;
}

class Server : public QTcpServer {
public:
    // Must be set before the event loop accepts anybody, for incomingConnection uses it without a
    // check.
    std::unique_ptr<HandshakeWorker> worker;

protected:
    void incomingConnection(qintptr socketDescriptor) override { worker->accept(socketDescriptor); }
};

} // namespace

// On the thread of the test, to see its timers.
class HandshakeWorkerTest : public QObject {
    Q_OBJECT

    Server m_server;

    std::unique_ptr<QTcpSocket> connectClient(const QString& address, const QByteArray& sent) {
        auto client = std::make_unique<QTcpSocket>();
        // Both loopback addresses reach the same server, but it sees a different peer address for
        // each.
        client->bind(QHostAddress(address));
        client->connectToHost(m_server.serverAddress(), m_server.serverPort());
        // The connection does not stand yet; Qt keeps the bytes and sends them as soon as it does.
        client->write(sent);
        return client;
    }

private Q_SLOTS:
    void initTestCase() { QVERIFY(m_server.listen(QHostAddress::LocalHost)); }
    void init() {
        QSslConfiguration configuration;
        configuration.setLocalCertificate(testCertificate().certificate);
        configuration.setPrivateKey(testCertificate().privateKey);
        // The callback owns the socket that it gets. No test goes on with one, so it is deleted at
        // once.
        m_server.worker = std::make_unique<HandshakeWorker>(configuration, this,
                                                            [](QSslSocket* socket, auto) { delete socket; });
    }
    void cleanup() { m_server.worker.reset(); }

    void closesWhoKeepsItWaiting_data() {
        QTest::addColumn<QByteArray>("sent");
        QTest::addColumn<bool>("isAnswered");
        QTest::newRow("nothing") << QByteArray() << false;
        QTest::newRow("half a greeting") << greeting.first(greeting.size() / 2) << false;
        QTest::newRow("unfinished GET") << "GET / HTTP/1.1\r\nHost: h\r\n"_ba << false;
        QTest::newRow("a greeting and no more") << greeting << true;
    }
    void closesWhoKeepsItWaiting() {
        QFETCH(QByteArray, sent);
        QFETCH(bool, isAnswered);
        const auto client = connectClient(u"127.0.0.1"_s, sent);
        // Where no answer is expected, the next check would pass at once. The pause gives a wrong
        // answer the time to arrive.
        QTest::qWait(30);
        QTRY_COMPARE(client->bytesAvailable() > 0, isAnswered);
        QCOMPARE(client->state(), QAbstractSocket::ConnectedState);

        const QList<GreenTimer*> timers = m_server.worker->findChildren<GreenTimer*>();
        QCOMPARE(timers.size(), 1);
        // Fires the worker's only timer now instead of after its real interval. Even a client that
        // has been answered must then be cut off, and no resolver may be left behind.
        timers.first()->start(0);
        QTRY_COMPARE(client->state(), QAbstractSocket::UnconnectedState);
        QVERIFY(m_server.worker->findChildren<TcpSocketProtocolResolver*>().isEmpty());
    }

    void networksTakeTurns() {
        std::vector<std::unique_ptr<QTcpSocket>> flood(20);
        for (auto& client : flood)
            client = connectClient(u"127.0.0.1"_s, greeting);
        const auto answeredCount = [&flood] {
            return std::ranges::count_if(flood,
                                         [](const auto& client) { return client->bytesAvailable() > 0; });
        };
        // It connects after the 20 others, so it would come last if the worker simply went by
        // arrival.
        const auto honest = connectClient(u"127.0.0.2"_s, greeting);
        qsizetype countBefore = -1;
        // Notes how many of the flood had their answer when the honest client got its own. The
        // value stays -1 until then, which is what the next line waits for.
        connect(honest.get(), &QIODevice::readyRead, [&] { countBefore = answeredCount(); });
        QTRY_VERIFY(countBefore >= 0);
        QVERIFY(countBefore < 5);
        // None of them goes on with its handshake, and still everybody has a turn, a whole organisation too.
        while (flood.size() < 60)
            flood.push_back(connectClient(u"127.0.0.1"_s, greeting));
        QTRY_COMPARE(answeredCount(), 60);
    }

    void fewMayLetItWaitForMore_data() {
        QTest::addColumn<QByteArray>("start");
        QTest::addColumn<QByteArray>("rest");
        // Without its record header of five bytes, the greeting can be cut anywhere and packed
        // into records anew.
        const QByteArray content = greeting.sliced(5);
        QTest::newRow("two records") << record(content.first(20)) << record(content.sliced(20));
        QTest::newRow("two greetings") << record(modernGreeting(false)) << record(modernGreeting(true));
    }
    void fewMayLetItWaitForMore() {
        QFETCH(QByteArray, start);
        QFETCH(QByteArray, rest);
        const auto honest = connectClient(u"127.0.0.2"_s, start);
        std::vector<std::unique_ptr<QTcpSocket>> flood(60);
        for (auto& client : flood)
            client = connectClient(u"127.0.0.1"_s, start);
        // The projection calls state() through each unique_ptr, so the flood must be filled before
        // this runs.
        const auto closedCount = [&flood] {
            return std::ranges::count(flood, QAbstractSocket::UnconnectedState, &QTcpSocket::state);
        };
        // 60 clients less 11 leaves 49, and the honest one makes 50 that may wait. It came first
        // and is still there, because those who are closed belong to the crowded network.
        QTRY_COMPARE(closedCount(), 11);
        honest->write(rest);
        // A request for another greeting brings bytes as well, but few. More than 512 show that
        // the server has gone on to its real answer.
        QTRY_VERIFY(honest->bytesAvailable() > 512);
        // Who has been answered leaves room for somebody else.
        const auto next = connectClient(u"127.0.0.1"_s, start);
        // If the honest client still took up a place, the new one would cost one of the flood its
        // own, and 12 would be closed.
        QTest::qWait(30);
        QCOMPARE(closedCount(), 11);
    }
};

REGISTER_TEST(HandshakeWorkerTest)
#include "HandshakeWorkerTest.moc"
