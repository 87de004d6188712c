/*
 * Checks the server's side of a client connection with real TLS clients on the loopback address.
 * Most tests go the whole way: the listener accepts a socket, the pool makes a connection of it,
 * and messages come back to the test as signals. Workers read and write on other threads there, so
 * tests wait for results, or block the main thread on purpose to let messages pile up. The later
 * tests take the accepted socket away from the pool and drive a TcpSocketWorker on their own
 * thread, where each step can be checked at once.
 */
#include "DataFrame.h"
#include "DataSyncRequiredEvent.h"
#include "GreenTimer.h"
#include "LogCapture.h"
#include "ServerErrorEvent.h"
#include "TcpConnectionPool.h"
#include "TcpListener.h"
#include "TcpSocketWorker.h"
#include "TestRegistry.h"
#include "TlsClient.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "presence_status/PresenceStatusChangedEvent.h"
#include "screen_sharing_and_remote_control/ScreenVideoFrameEvent.h"

#include <QRandomGenerator>
#include <QSignalSpy>
#include <QThread>

#include <numeric>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using tcp_connection_impl::TcpSocketWorker;

namespace {

using Ids = std::vector<int>;

// Among the types of a handshake, it allows the server to send compressed messages.
constexpr qint16 CompressionMark = NetworkMessageType::NetworkMessageWithCompressedArgsDataMark;

// The tests recognise a message by its requestId, so it is the only thing that usually differs.
QByteArray handshake(int requestId, const FlatSet<qint16>& types = {}) {
    return HandshakeRequest(requestId, 21, HostPort(), types).toFrame(false);
}

// More than a client may send that has not logged in.
QByteArray largeHandshake(int requestId, bool isCompressed) {
    return HandshakeRequest(requestId, 21, HostPort(QString(100'000, u'x'), 1), {}).toFrame(isCompressed);
}

// Compressed, and long enough to wait for its turn.
QByteArray slowHandshake(int requestId) {
    // Random letters, for equal ones would shrink to almost nothing. One of 26 letters carries
    // about 4.7 bits, so 4000 of them still need some 2350 bytes when compressed.
    QString text(4000, u'x');
    for (QChar& letter : text)
        letter = QChar('a' + QRandomGenerator::global()->bounded(26));
    return HandshakeRequest(requestId, 21, HostPort(text, 1), {}).toFrame(true);
}

// Changes a single byte behind the signature and the length, so that the frame is still found and
// read to its end before it is refused. It works on a copy and needs a frame of more than 12
// bytes.
QByteArray withWrongChecksum(QByteArray frame) {
    frame[12] = char(frame[12] + 1);
    return frame;
}

} // namespace

class TcpConnectionTest : public QObject {
    Q_OBJECT

    std::unique_ptr<TcpListener> m_listener;
    std::unique_ptr<TcpConnectionPool> m_pool;
    LogCapture* m_log = nullptr;
    // From all clients of the pool, in the order of arrival. Tests with several clients tell them
    // apart by the ids they send.
    Ids m_receivedRequestIds;

    bool hasReceived(int requestId) const {
        return std::find(m_receivedRequestIds.begin(), m_receivedRequestIds.end(), requestId) !=
               m_receivedRequestIds.end();
    }

    // Returns before the connection stands. The bytes go out once the TLS handshake is done, so
    // the caller has to let the event loop run before anything arrives.
    std::unique_ptr<TlsClient> connectClient(const QByteArray& firstBytes) {
        auto client = std::make_unique<TlsClient>();
        client->connectToHostEncrypted(u"127.0.0.1"_s, m_listener->serverPort());
        client->write(firstBytes);
        return client;
    }

    // A client whose connection on the server is known.
    std::unique_ptr<TlsClient> connectClient(TcpConnection** connection) {
        // Must exist before the client connects, or it could miss the signal. If no connection
        // comes in time, the caller's pointer stays null, which is why each caller checks it.
        const QSignalSpy created(m_pool.get(), &TcpConnectionPool::connectionCreated);
        auto client = connectClient(handshake(1));
        if (QTest::qWaitFor([&] { return created.size() == 1; }))
            *connection = created.first().first().value<TcpConnection*>();
        return client;
    }

    // The socket that the listener accepts for a client, without a connection of the pool.
    std::unique_ptr<TlsClient> connectClient(QSslSocket** accepted, const QByteArray& firstBytes) {
        // Otherwise the pool would also get the socket and start to read from it.
        m_listener->disconnect(m_pool.get());
        // The lambda stays connected until the listener is gone, so a later client overwrites the
        // same pointer, and the variable behind it must live as long as clients may come.
        connect(m_listener.get(), &TcpListener::newDataFrameConnection, this,
                [accepted](QSslSocket* socket) { *accepted = socket; });
        auto client = connectClient(firstBytes);
        [[maybe_unused]] const bool isAccepted = QTest::qWaitFor([accepted] { return *accepted; });
        return client;
    }

    // Reads until it has at least count messages or 30 seconds have passed, and returns what there
    // is. It may return more than count, so callers who compare the whole list also notice surplus
    // messages. Everything the client receives meanwhile must be a ServerErrorEvent, for the cast
    // does not check.
    static QStringList takeErrors(QTcpSocket* client, int count) {
        QByteArray received;
        QStringList errors;
        [[maybe_unused]] const bool isComplete = QTest::qWaitFor(
            [&] {
                // A frame may arrive in pieces, so the rest of one stays in received until the
                // next round adds to it.
                received += client->readAll();
                for (DataFrame frame = DataFrame::readFrom(&received, 8 << 20); !frame.isNull();
                     frame = DataFrame::readFrom(&received, 8 << 20)) {
                    const std::unique_ptr<NetworkMessage> message(
                        NetworkMessage::createFromByteArray(frame.data()));
                    errors.append(static_cast<const ServerErrorEvent&>(*message).explanation());
                }
                return errors.size() >= count;
            },
            30'000);
        return errors;
    }

private Q_SLOTS:
    void init() {
        testCertificate();
        m_log = new LogCapture;
        m_receivedRequestIds.clear();
        // Port 0 lets the system choose a free one; the clients ask serverPort() for it.
        m_listener = std::make_unique<TcpListener>(HostPort(u"127.0.0.1"_s, 0), testCertificate().certificate,
                                                   testCertificate().privateKey, nullptr);
        m_pool = std::make_unique<TcpConnectionPool>(nullptr);
        connect(m_listener.get(), &TcpListener::newDataFrameConnection, m_pool.get(),
                &TcpConnectionPool::createConnection);
        connect(m_pool.get(), &TcpConnectionPool::networkMessage, this,
                [this](const NetworkMessage& message) {
                    // The cast is not checked: whatever a test sends through the pool has to be a
                    // handshake.
                    m_receivedRequestIds.push_back(static_cast<const HandshakeRequest&>(message).requestId());
                });
    }
    void cleanup() {
        // The pool goes before the listener, and the log goes last, so that it still takes what
        // the two write while they end.
        m_pool.reset();
        m_listener.reset();
        delete m_log;
    }

    // Each row says what a client sends, which requests must still arrive, whether the server
    // closes the connection, and which line it must log. One damaged frame is forgiven and the
    // good ones behind it are read; only a client that sends damaged data without end is closed.
    void survivesEveryPeer_data() {
        QTest::addColumn<QByteArray>("sent");
        QTest::addColumn<Ids>("received");
        QTest::addColumn<bool>("isClosed");
        QTest::addColumn<QString>("log");

        const QByteArray unreadable = DataFrame("no message"_ba).toByteArray();
        const QString refused = u"Cannot create NetworkMessage from DataFrame."_s;
        const QString tiresome = u"Nothing but damaged frames"_s;
        QTest::newRow("frames in one write")
            << handshake(1) + handshake(2) + handshake(3) << Ids{1, 2, 3} << false << QString();
        QTest::newRow("unreadable message between good ones")
            << handshake(1) + unreadable + handshake(3) << Ids{1, 3} << false << refused;
        QTest::newRow("half a frame") << handshake(1).chopped(1) << Ids() << false << QString();
        QTest::newRow("damaged frame")
            << withWrongChecksum(handshake(1)) << Ids() << false << u"Wrong checksum"_s;
        // The length alone is refused. Reading goes on at the next signature, so handshake 2 still
        // arrives.
        QTest::newRow("too long frame")
            << "TOVRNDF:\x01\x00\x80\x00"_ba + handshake(2) << Ids{2} << false << u"Invalid dataLength"_s;
        QTest::newRow("megabytes without a frame")
            << "TOVRNDF:"_ba + QByteArray(9'000'000, '\xff') << Ids() << true << tiresome;
        // Only 80,000 bytes, but none of these 10,000 signatures begins a good frame.
        QTest::newRow("signatures without end")
            << "TOVRNDF:"_ba.repeated(10'000) << Ids() << true << tiresome;
        // Each costs nothing but its way through the socket.
        QTest::newRow("large frame before log-in")
            << largeHandshake(2, false) + handshake(3) << Ids{3} << false << u"Invalid dataLength"_s;
        QTest::newRow("message that inflates before log-in")
            << largeHandshake(2, true) + handshake(3) << Ids{3} << false << refused;
    }
    void survivesEveryPeer() {
        QFETCH(QByteArray, sent);
        QFETCH(Ids, received);
        QFETCH(bool, isClosed);
        QFETCH(QString, log);
        const QSignalSpy destroyed(m_pool.get(), &TcpConnectionPool::connectionDestroyed);
        const auto client = connectClient(sent);
        QString lines;
        // take() empties the log, and the macro repeats the expression, so the lines have to be
        // collected over all its rounds.
        QTRY_VERIFY((lines += m_log->take().join(u'\n')).contains(log));
        QTRY_COMPARE(m_receivedRequestIds, received);
        // Where 0 is expected this passes at once; the count of connections at the end would still
        // reveal one that was closed later.
        QTRY_COMPARE(destroyed.size(), isClosed ? 1 : 0);

        // Whatever the first client did, the server must still serve the next one.
        const auto nextClient = connectClient(handshake(77));
        QTRY_VERIFY(hasReceived(77));
        // Another thread may take longer over the first one.
        QTRY_COMPARE(m_pool->connectionCount(), isClosed ? 1 : 2);
    }

    void writesTheMessagesOfOneTurnTogether() {
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        QCOMPARE(connection->peerAddress(), QHostAddress(QHostAddress::LocalHost));
        // Set up before anything is sent, so that it counts every arrival.
        const QSignalSpy reads(client.get(), &QIODevice::readyRead);
        const auto shared = QSharedPointer<ServerErrorEvent>::create(u"1"_s);
        // Four messages go out in one turn of the event loop, by each way of sending: shared, by
        // reference, handed over for deletion, and the shared one once more. They must keep their
        // order.
        connection->sendToClient(shared);
        connection->sendToClient(ServerErrorEvent(u"2"_s));
        connection->sendToClientWithDeletion(new ServerErrorEvent(u"3"_s));
        connection->sendToClient(shared);
        QTRY_VERIFY(!reads.isEmpty());
        // Each TLS record would have its own signal.
        QCOMPARE(takeErrors(client.get(), 4), QStringList({u"1"_s, u"2"_s, u"3"_s, u"1"_s}));
        QCOMPARE(reads.size(), 1);
    }

    void compressesWhileTheLastHandshakeAllowsIt() {
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        const ServerErrorEvent event(QString(5000, u'x'));
        // The last handshake alone decides: compression has to go on when the mark is there and
        // off again when it is missing.
        for (const bool isCompressed : {false, true, false}) {
            // Each round sends the same id, so the old one must go, or the wait below would end
            // before the new handshake has arrived.
            m_receivedRequestIds.clear();
            client->write(handshake(2, isCompressed ? FlatSet<qint16>{CompressionMark} : FlatSet<qint16>{1}));
            QTRY_VERIFY(hasReceived(2));
            connection->sendToClient(event);
            // Waits for the size first, for the bytes may come in several parts and readAll must
            // find them all.
            QTRY_COMPARE(client->bytesAvailable(), event.toFrame(isCompressed).size());
            QCOMPARE(client->readAll(), event.toFrame(isCompressed));
        }
    }

    void sendsTheLastMessageBeforeItCloses() {
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        connection->sendToClient(ServerErrorEvent(u"bye"_s));
        // Nothing has run since the message was sent, so it can still be on its way to the socket.
        // Deleting the connection must neither lose it nor leave the client connected.
        delete connection;
        QCOMPARE(takeErrors(client.get(), 1), QStringList(u"bye"_s));
        QTRY_COMPARE(client->state(), QAbstractSocket::UnconnectedState);
    }

    void keepsNoMoreThanItsLimitForAClientThatNeverReads_data() {
        QTest::addColumn<bool>("hasSession");
        QTest::addColumn<int>("limitInMebibytes");
        QTest::newRow("before log-in") << false << 1;
        QTest::newRow("after log-in") << true << 40;
    }
    void keepsNoMoreThanItsLimitForAClientThatNeverReads() {
        QFETCH(bool, hasSession);
        QFETCH(int, limitInMebibytes);
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        if (hasSession)
            connection->setUserSessionId("session"_ba);
        // The client's socket now takes next to nothing from the network. Once the buffers on the
        // way are full, the server has to keep or refuse the rest.
        client->setReadBufferSize(1);
        const auto event = QSharedPointer<ServerErrorEvent>::create(QString(1 << 18, u'x'));
        m_log->take();
        // 280 events of 256 Ki letters, about 70 MiB at one byte a letter: more than either limit.
        for (int sent = 0; sent < 4 * 70; ++sent)
            connection->sendToClient(event);
        qsizetype refusalCount = 0;
        QTRY_VERIFY((refusalCount += m_log->take().filter(u"m_outBuffer is full"_s).size()) > 0);

        // It gets what was kept, hears at the end that there was more, and goes on from there.
        client->setReadBufferSize(0);
        QByteArray kept;
        // A quarter of the limit: 1 << 18 is 256 KiB, and 40 << 18 is 10 MiB. The next message is
        // thus sent while older ones still wait.
        while (kept.size() < limitInMebibytes << 18) {
            QCoreApplication::processEvents();
            kept += client->readAll();
        }
        connection->sendToClient(ServerErrorEvent(u"meanwhile"_s));
        // At least the limit less one event, for an event that does not fit any more is refused as
        // a whole: for 1 MiB that makes 786,432 bytes.
        QTRY_VERIFY((kept += client->readAll()).size() >= (limitInMebibytes << 20) - (1 << 18));
        while (client->waitForReadyRead(300))
            kept += client->readAll();
        // The 6 MiB leave room for what had already gone into the buffers between server and
        // client.
        QVERIFY(kept.size() <= (limitInMebibytes + 6) << 20);
        // With a session, the notice that data must be fetched anew comes last, behind all that
        // was kept. Had the message sent meanwhile come after it, this would fail. Without a
        // session there is no such notice.
        QCOMPARE(kept.endsWith(DataSyncRequiredEvent(false).toFrame(false)), hasSession);
        connection->sendToClient(ServerErrorEvent(u"still here"_s));
        QCOMPARE(takeErrors(client.get(), 1), QStringList(u"still here"_s));
    }

    void sendsNoEventThatIsTooLongForClients() {
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        connection->setUserSessionId("session"_ba);
        // The letters alone fill 8 MiB, the most that the client's reader takes, so the whole
        // frame is longer. It must be dropped with one line in the log, and the next message must
        // arrive as usual.
        connection->sendToClient(ServerErrorEvent(QString(8 << 20, u'x')));
        connection->sendToClient(ServerErrorEvent(u"text"_s));
        QCOMPARE(takeErrors(client.get(), 1), QStringList(u"text"_s));
        QCOMPARE(m_log->take().filter(u"Too long for any client"_s).size(), 1);
    }

    void countsWhatManyWaitForOnce() {
        // The size belongs to all pools together, so what earlier tests left must be gone first.
        QTRY_COMPARE(TcpConnectionPool::memorySize(), 0);
        constexpr qint64 size = 8'000'000;
        const auto event = QSharedPointer<ServerErrorEvent>::create(QString(size, u'x'));
        std::unique_ptr<TlsClient> clients[4];
        for (auto& client : clients) {
            TcpConnection* connection = nullptr;
            client = connectClient(&connection);
            QVERIFY(connection);
            connection->setUserSessionId("session"_ba);
            client->setReadBufferSize(1);
            connection->sendToClient(event);
        }
        // All four wait for the same event. Counted once it makes a little over 8,000,000 bytes;
        // counted for each client it would be 32,000,000, far above the bound below.
        QTRY_VERIFY(TcpConnectionPool::memorySize() >= size);
        QTest::qWait(300); // for the other three
        QVERIFY(TcpConnectionPool::memorySize() < 2 * size);

        // A frame that does not come to its end.
        clients[0]->setReadBufferSize(0);
        const qint64 sizeBefore = TcpConnectionPool::memorySize();
        // One byte is missing, so the server has to keep the nearly 8,000,000 bytes that it has.
        // At least half of them must show up in the count.
        clients[0]->write(DataFrame(QByteArray(size - 1, 'x')).toByteArray().chopped(1));
        QTRY_VERIFY(TcpConnectionPool::memorySize() > sizeBefore + size / 2);
        for (auto& client : clients)
            client->abort();
        QTRY_COMPARE(TcpConnectionPool::memorySize(), 0);
    }

    void countsMessagesThatWaitAndDropsThemWithTheConnection() {
        QTRY_COMPARE(TcpConnectionPool::memorySize(), 0);
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        QTRY_COMPARE(m_receivedRequestIds, Ids({1}));
        // Before, its connection itself counts.
        QTRY_VERIFY(connection->memorySize() > 80'000);
        connection->setUserSessionId("session"_ba);
        QTRY_COMPARE(connection->memorySize(), 0);
        client->write(handshake(2).repeated(5000));
        // Sends without running the event loop, so no message is delivered on the main thread and
        // all that the worker reads has to wait.
        client->waitForBytesWritten(1000);
        QThread::msleep(300); // the worker reads, the main thread is busy
        QVERIFY(connection->memorySize() > 250'000);
        // The messages that wait must go with the connection. The event loop runs again below, and
        // still none of them may arrive.
        connection->abort();
        QTRY_COMPARE(m_pool->connectionCount(), 0);
        QCOMPARE(m_receivedRequestIds, Ids({1}));
        QTRY_COMPARE(TcpConnectionPool::memorySize(), 0);
    }

    void takesLargeMessagesRightBehindTheOneThatLogsIn() {
        // Logs the client in from within its first message. By then the worker may already have
        // the large frames in hand, which it would refuse from a client without a session.
        connect(m_pool.get(), &TcpConnectionPool::networkMessage, this,
                [](const NetworkMessage&, TcpConnection* connection) {
                    if (connection->userSessionId().isEmpty())
                        connection->setUserSessionId("session"_ba);
                });
        // All in one write. The same kinds of large frame are refused above when nobody logs in,
        // so they must not be judged before the first message has been handled.
        const auto client = connectClient(handshake(1) + largeHandshake(2, true) + largeHandshake(3, false));
        QTRY_COMPARE(m_receivedRequestIds, Ids({1, 2, 3}));
    }

    void keepsTwoLargeAnswersInMemory() {
        constexpr int count = 30;
        TcpConnection* connection = nullptr;
        const auto client = connectClient(&connection);
        QVERIFY(connection);
        connection->setUserSessionId("session"_ba);
        client->setReadBufferSize(1);
        Ids answered;
        // Each callback makes its answer only when it is called, so answers without room take up
        // no memory yet. The number is copied, because the loop has long ended when the later
        // callbacks run.
        for (int number = 0; number < count; ++number)
            connection->answerWhenThereIsRoom([&answered, connection, number](const Ticket& ticket) {
                answered.push_back(number);
                const QString text = QString::number(number) + QString(1 << 20, u'x');
                connection->sendToClient(QSharedPointer<ServerErrorEvent>::create(text), ticket);
            });
        // Some fit into the buffers on the way.
        QTest::qWait(300);
        // At least two answers are made, but fewer than 20 of the 30 while the client reads
        // nothing.
        QVERIFY(answered.size() >= 2 && answered.size() < count - 10);

        client->setReadBufferSize(0);
        const QStringList texts = takeErrors(client.get(), count);
        // Once the client reads, every callback must have run once and in the order of the calls.
        Ids all(count);
        std::iota(all.begin(), all.end(), 0);
        QCOMPARE(answered, all);
        // The x behind the number matters: without it, answer 1 could not be told from 10 to 19.
        // value() gives an empty text for a missing answer, so the check fails instead of reading
        // past the end.
        for (int number = 0; number < count; ++number)
            QVERIFY(texts.value(number).startsWith(QString::number(number) + u'x'));
    }

    // Reading from it is paused, for its requests wait for answers that it does not take.
    void noticesThatAWaitingClientHasLeft() {
        int answerCount = 0;
        connect(m_pool.get(), &TcpConnectionPool::networkMessage, this,
                [&answerCount](const NetworkMessage&, TcpConnection* connection) {
                    if (connection->userSessionId().isEmpty())
                        connection->setUserSessionId("session"_ba);
                    connection->answerWhenThereIsRoom([&answerCount, connection](const Ticket& ticket) {
                        ++answerCount;
                        connection->sendToClient(
                            QSharedPointer<ServerErrorEvent>::create(QString(8 << 20, u'x')), ticket);
                    });
                });
        // Built by hand, for its buffer has to be small before it connects.
        auto client = std::make_unique<TlsClient>();
        client->setReadBufferSize(1);
        client->connectToHostEncrypted(u"127.0.0.1"_s, m_listener->serverPort());
        client->write(handshake(1).repeated(5000));
        QTRY_VERIFY(answerCount >= 2);
        QTest::qWait(300);
        QCOMPARE(m_pool->connectionCount(), 1);
        // Of 5000 requests fewer than 1000 were taken in, so the server has stopped reading from
        // this client.
        QVERIFY(m_receivedRequestIds.size() < 1000);
        client->abort();
        // Although it does not read, the server has to notice that the client is gone, and the
        // requests that still wait must not have their answers made.
        QTRY_COMPARE(m_pool->connectionCount(), 0);
        QVERIFY(answerCount < 10);
    }

    void forgetsAClientThatLeftBeforeItsWorkHadEnded() {
        // The tickets are kept until the test ends, as if the work on each message never finished.
        std::vector<Ticket> tickets;
        connect(m_pool.get(), &TcpConnectionPool::networkMessage, this,
                [&tickets](const NetworkMessage&, TcpConnection* connection) {
                    tickets.push_back(connection->delayNextMessages());
                });
        const auto client = connectClient(handshake(1).repeated(1000));
        QTRY_VERIFY(tickets.size() > 100);
        QTest::qWait(300);
        // The held tickets have stopped the delivery somewhere between 100 and 1000 messages.
        QVERIFY(tickets.size() < 1000);
        client->disconnectFromHost();
        QTRY_COMPARE(m_pool->connectionCount(), 0);
        // Now that the client has left, the rest is delivered and the connection goes, though not
        // one ticket has been given back.
        QCOMPARE(tickets.size(), 1000);
    }

    void letsNoClientSendMoreThanTheServerHandles() {
        constexpr int count = 20'000;
        auto client = connectClient(handshake(0));
        QTRY_VERIFY(hasReceived(0));
        for (int requestId = 1; requestId <= count; ++requestId)
            client->write(handshake(requestId));
        // Goes on until everything is written or nothing moves for a second, which happens when
        // the server stops reading.
        while (client->waitForBytesWritten(1000)) {
        }
        QThread::msleep(300); // the main thread is busy, the worker reads on
        QCoreApplication::processEvents();
        // One pass of the event loop must not hand over everything: fewer than 10,000 of the
        // 20,000 are there.
        QVERIFY(m_receivedRequestIds.size() < count / 2);

        // Nothing is lost, even when the client leaves in the meantime.
        client->disconnectFromHost();
        Ids all(count + 1);
        std::iota(all.begin(), all.end(), 0);
        // One more than count, for the first handshake had the id 0. The order must be kept as
        // well.
        QTRY_COMPARE(m_receivedRequestIds, all);
        QTRY_COMPARE(m_pool->connectionCount(), 0);
    }

    void letsNobodyWaitForAnothersMessages() {
        constexpr int count = 500;
        const auto busyClient = connectClient(handshake(1));
        const auto quietClient = connectClient(handshake(1));
        QTRY_COMPARE(m_receivedRequestIds.size(), 2);
        // Runs no event loop, so the messages of both clients are waiting side by side when the
        // main thread is free again, those of the busy one having come first.
        const auto write = [](TlsClient* client, const QByteArray& bytes) {
            client->write(bytes);
            client->waitForBytesWritten(1000);
            QThread::msleep(100); // the worker reads, the main thread is busy
        };
        write(busyClient.get(), handshake(2).repeated(count));
        write(quietClient.get(), handshake(3));
        QTRY_COMPARE(m_receivedRequestIds.size(), 2 + count + 1);
        // The single message must be handled before half of the 500 others, although it was sent
        // after them.
        QVERIFY(std::ranges::find(m_receivedRequestIds, 3) - m_receivedRequestIds.begin() < count / 2);
    }

    void findsConnectionsByTheirSession() {
        const QSignalSpy bound(m_pool.get(), &TcpConnectionPool::userSessionIdSet);
        TcpConnection* first = nullptr;
        TcpConnection* second = nullptr;
        const auto firstClient = connectClient(&first);
        const auto secondClient = connectClient(&second);
        QVERIFY(first && second);
        m_log->take();
        first->setUserSessionId("session"_ba);
        second->setUserSessionId("session"_ba);
        QCOMPARE(bound.size(), 2);

        // An empty id, the same id again and a different one are each refused with a line of their
        // own. A session, once set, stays, and the signal is not sent again.
        first->setUserSessionId(QByteArray());
        first->setUserSessionId("session"_ba);
        first->setUserSessionId("other"_ba);
        QCOMPARE(m_log->take().filter(u"ession"_s),
                 QStringList({u"The userSessionId is empty."_s,
                              u"The userSessionId is already set to this value."_s,
                              u"Attempt to change an already set m_userSessionId."_s}));
        QCOMPARE(bound.size(), 2);
        // The connection that was bound last comes first.
        QCOMPARE(m_pool->connectionsByUserSessionId("session"_ba), TcpConnectionList({second, first}));
        QCOMPARE(m_pool->connectionsByUserSessionId("other"_ba), TcpConnectionList());

        const QByteArray id = second->connectionId();
        QCOMPARE(id.size(), 16);
        const auto isFound = [&] { return m_pool->findConnectionByConnectionId(id) == second; };
        const auto sessionSize = [&] { return m_pool->connectionsByUserSessionId("session"_ba).size(); };
        // Three values for each signal: whether the id still finds the connection, how many belong
        // to the session, and how many there are in all. Before the destruction everything is
        // still in place, 1, 2, 2; afterwards it is out of all three, 0, 1, 1.
        QList<qsizetype> seen;
        connect(m_pool.get(), &TcpConnectionPool::connectionIsAboutToBeDestroyed, this,
                [&] { seen << isFound() << sessionSize() << m_pool->connectionCount(); });
        connect(m_pool.get(), &TcpConnectionPool::connectionDestroyed, this,
                [&] { seen << isFound() << sessionSize() << m_pool->connectionCount(); });
        secondClient->disconnectFromHost();
        QTRY_COMPARE(seen, QList<qsizetype>({1, 2, 2, 0, 1, 1}));
    }

    void sendsToEveryConnectionOfAListOnce() {
        TcpConnection* connections[3] = {};
        std::unique_ptr<TlsClient> clients[3];
        for (int i = 0; i < 3; ++i)
            clients[i] = connectClient(&connections[i]);
        QVERIFY(connections[0] && connections[1] && connections[2]);
        // The third connection gets no version on purpose.
        connections[0]->setClientProtocolVersion(21);
        connections[1]->setClientProtocolVersion(20);
        m_log->take();

        // Holds a null pointer and one connection twice, which each method of the list has to cope
        // with.
        TcpConnectionList list{connections[0], nullptr, connections[1], connections[0], connections[2]};
        QCOMPARE(list.allByClientProtocolVersionRange(21, 30), TcpConnectionList{connections[0]});
        list.sendToAll(ServerErrorEvent(u"to all"_s));
        // Sent after the message to all, so it marks the end: a second copy for the first client,
        // or one for the third, would show up before it.
        for (TcpConnection* connection : connections)
            connection->sendToClient(ServerErrorEvent(u"to one"_s));
        QCOMPARE(takeErrors(clients[0].get(), 2), QStringList({u"to all"_s, u"to one"_s}));
        QCOMPARE(takeErrors(clients[1].get(), 2), QStringList({u"to all"_s, u"to one"_s}));
        QCOMPARE(takeErrors(clients[2].get(), 1), QStringList(u"to one"_s));

        connections[0]->setUserSessionId("session"_ba);
        list.removeAllByUserSessionId("session"_ba);
        // Both entries of the connection with this session are gone, and the null pointer too.
        QCOMPARE(list, TcpConnectionList({connections[1], connections[2]}));
        const QStringList log = m_log->take();
        // The null pointer is reported once by each of the three calls on the list.
        QCOMPARE(log.count(u"The nullptr encountered while a Connection* expected."_s), 3);
        QCOMPARE(log.count(u"Duplicate connection encountered. Ignored."_s), 2);
    }

    // The client may be gone before its socket has reached the worker.
    void reportsAClientThatLeftEarly() {
        QSslSocket* socket = nullptr;
        const auto client = connectClient(&socket, handshake(5));
        QVERIFY(socket);
        client->disconnectFromHost();
        // The socket is closed before a worker exists, but the handshake is still in its buffer.
        QTRY_COMPARE(socket->state(), QAbstractSocket::UnconnectedState);
        TcpSocketWorker::Shared shared;
        TcpSocketWorker worker(socket);
        const QSignalSpy messages(&worker, &TcpSocketWorker::networkMessageCreated);
        const QSignalSpy disconnects(&worker, &TcpSocketWorker::disconnectedFromHost);
        worker.init(&shared);
        QTest::qWait(10);
        // No signal of the socket will announce anything any more, so the worker has to look for
        // itself: it reads the message that is left and reports the departure exactly once.
        QCOMPARE(messages.size(), 1);
        QCOMPARE(disconnects.size(), 1);
    }

    void holdsPresenceBackUntilSomethingElseIsSent() {
        QSslSocket* socket = nullptr;
        const auto client = connectClient(&socket, handshake(5));
        QVERIFY(socket);
        TcpSocketWorker::Shared shared;
        // Far longer than the test, so the timer cannot send anything unless it is told to.
        shared.heldBackTimer.setInterval(3'600'000);
        TcpSocketWorker worker(socket);
        worker.init(&shared);
        // Returns the bytes that the client should see, so that the expected stream grows along
        // with what is sent.
        const auto send = [&worker](const NetworkMessage& message) {
            worker.send(message, {});
            worker.flush();
            return message.toFrame(false);
        };
        QByteArray sent = send(PresenceStatusChangedEvent({{1, PresenceStatus::Available}}));
        sent += send(PresenceStatusChangedEvent({{2, PresenceStatus::Available}}));
        // Long enough for a message to arrive if it had not been held back, in spite of the flush.
        QTest::qWait(50);
        QCOMPARE(client->bytesAvailable(), 0);
        // This one does not wait and takes the two before it along. They come first, so the order
        // of sending is kept.
        sent += send(ServerErrorEvent(u"something else"_s));
        QTRY_COMPARE(client->bytesAvailable(), sent.size());
        QCOMPARE(client->readAll(), sent);

        sent = send(PresenceStatusChangedEvent({{1, PresenceStatus::Offline}}));
        QVERIFY(shared.heldBackTimer.isActive());
        // With nothing else to send, the timer must be running. Started with 0 it fires at once
        // and sends what was held back.
        shared.heldBackTimer.start(0);
        QTRY_COMPARE(client->bytesAvailable(), sent.size());
        QCOMPARE(client->readAll(), sent);
    }

    void readsWhatInflatesInItsTurn_data() {
        QTest::addColumn<bool>("hasLeft");
        QTest::addColumn<bool>("isAborted");
        QTest::addColumn<Ids>("received");
        QTest::newRow("from a client that stays") << false << false << Ids{1, 2, 3, 4};
        QTest::newRow("from one that has left") << true << false << Ids{1, 2, 3, 4};
        QTest::newRow("not from one that is cut off") << false << true << Ids{1};
        QTest::newRow("not from one that is cut off after it has left") << true << true << Ids{1};
    }
    void readsWhatInflatesInItsTurn() {
        QFETCH(bool, hasLeft);
        QFETCH(bool, isAborted);
        QFETCH(Ids, received);
        QSslSocket* socket = nullptr;
        const QByteArray sent = handshake(1) + slowHandshake(2) + handshake(3) + slowHandshake(4);
        const auto client = connectClient(&socket, sent);
        QVERIFY(socket);
        // Everything must have arrived before the worker starts, so that how far it reads does not
        // depend on the network.
        QTRY_COMPARE(socket->bytesAvailable(), sent.size());
        if (hasLeft) {
            client->disconnectFromHost();
            QTRY_COMPARE(socket->state(), QAbstractSocket::UnconnectedState);
        }
        TcpSocketWorker::Shared shared;
        TcpSocketWorker worker(socket);
        Ids ids;
        connect(&worker, &TcpSocketWorker::networkMessageCreated, this,
                [&ids](const QSharedPointer<NetworkMessage>& message) {
                    ids.push_back(static_cast<const HandshakeRequest&>(*message).requestId());
                });
        // 0 stands for the end of the connection, so one list shows both the messages and whether
        // the end came last and only once.
        connect(&worker, &TcpSocketWorker::disconnectedFromHost, this, [&ids] { ids.push_back(0); });
        worker.init(&shared);
        worker.onUserSessionBound();
        // Handshake 1 is read at once. Number 2 is compressed and too large to be read without a
        // turn, and number 3, though plain, must not overtake it.
        QCOMPARE(ids, Ids{1});
        // The compressed frame that waits counts with its bytes, some 2350 of them.
        QVERIFY(worker.memorySize() > 2000);
        if (isAborted) {
            worker.abort();
            // What waited for its turn is dropped at once, not only when the turn comes.
            QCOMPARE(worker.memorySize(), 0);
        }
        if (hasLeft || isAborted)
            received.push_back(0);
        QTRY_COMPARE(ids, received);
        // Gives a message or a second end that should not come the time to show up.
        QTest::qWait(10);
        QCOMPARE(ids, received);
    }

    void letsNobodyWaitForFramesThatInflate_data() {
        QTest::addColumn<QByteArray>("frame");
        // They are small, so they are read without a turn.
        QTest::newRow("to a message")
            << HandshakeRequest(1, 21, HostPort(QString(2000, u'x'), 1), {}).toFrame(true);
        // The altered bytes leave a frame whose checksum is right but whose content gives no
        // message, so inflating it costs time without any result.
        QTest::newRow("to nothing readable")
            << DataFrame(ServerErrorEvent(QString(2000, u'x')).toByteArray(true).replace(2, 2, "\1\0"_ba))
                   .toByteArray();
    }
    void letsNobodyWaitForFramesThatInflate() {
        QFETCH(QByteArray, frame);
        QSslSocket* socket = nullptr;
        const QByteArray sent = frame.repeated(20) + handshake(2);
        const auto busyClient = connectClient(&socket, sent);
        QVERIFY(socket);
        QTRY_COMPARE(socket->bytesAvailable(), sent.size());
        TcpSocketWorker busyWorker(socket);
        const auto quietClient = connectClient(&socket, handshake(3));
        // socket still points to the busy client's until the new one is accepted, and the helper
        // does not wait, as the pointer is not null. The size tells the two apart: the busy one
        // holds 20 frames more.
        QTRY_COMPARE(socket->bytesAvailable(), handshake(3).size());
        TcpSocketWorker quietWorker(socket);

        Ids ids;
        TcpSocketWorker::Shared shared;
        for (TcpSocketWorker* worker : {&busyWorker, &quietWorker}) {
            connect(worker, &TcpSocketWorker::networkMessageCreated, this,
                    [&ids](const QSharedPointer<NetworkMessage>& message) {
                        ids.push_back(static_cast<const HandshakeRequest&>(*message).requestId());
                    });
            worker->init(&shared);
        }
        // The workers are started one after the other. The busy one may read one message at most
        // before it lets go, so the quiet client's is there when both starts have returned,
        // without any run of the event loop.
        QVERIFY(std::ranges::count(ids, 3) == 1 && ids.size() <= 2);
        QTRY_COMPARE(ids.back(), 2);
    }

    // What counts is how much waits in front of the video. 1 MiB is caught up soon and 3 MiB are
    // not, while 16 MiB of answers with tickets do not hold the video up.
    void leavesOutVideoThatWouldComeLate_data() {
        QTest::addColumn<int>("waitingMebibytes");
        QTest::addColumn<bool>("isFile");
        QTest::addColumn<bool>("isSent");
        QTest::newRow("after a short pause") << 1 << false << true;
        QTest::newRow("on a slow line") << 3 << false << false;
        QTest::newRow("while a file is fetched") << 16 << true << true;
    }
    void leavesOutVideoThatWouldComeLate() {
        QFETCH(int, waitingMebibytes);
        QFETCH(bool, isFile);
        QFETCH(bool, isSent);
        QSslSocket* socket = nullptr;
        const auto client = connectClient(&socket, handshake(5));
        QVERIFY(socket);
        TcpSocketWorker::Shared shared;
        TcpSocketWorker worker(socket);
        worker.init(&shared);
        worker.onUserSessionBound();
        const ServerErrorEvent waiting(QString(1 << 20, u'x'));
        // A ticket marks the message as an answer, which is counted apart from the other messages
        // that wait.
        for (int i = 0; i < waitingMebibytes; ++i)
            worker.send(waiting, isFile ? createTicket() : Ticket());
        const ScreenVideoFrameEvent video(1, 2, "frame"_ba);
        const ServerErrorEvent text(u"text"_s);
        worker.send(video, {});
        worker.send(text, {});
        // 3 << 19 is 1.5 MiB. Below that there is room for video again, yet the first frame may
        // have been left out.
        while (worker.memorySize() > 3 << 19)
            QCoreApplication::processEvents();
        worker.send(video, {}); // there is room again, but it builds on the one before
        const qsizetype videoSize = video.toFrame(false).size();
        // On the slow line that makes three large messages and the text, and neither of the first
        // two video frames. In the other rows both frames are added.
        const qsizetype sentSize = waitingMebibytes * waiting.toFrame(false).size() +
                                   text.toFrame(false).size() + (isSent ? 2 * videoSize : 0);
        QTRY_COMPARE(client->bytesAvailable(), sentSize);
        // Everything has arrived now and nothing waits, so video has to start again in every row.
        worker.send(video, {});
        QTRY_COMPARE(client->bytesAvailable(), sentSize + videoSize);
    }

    void closesSilentClients_data() {
        QTest::addColumn<int>("messageCount");
        QTest::newRow("while it is read") << 1;
        QTest::newRow("while its messages wait") << 5000;
    }
    void closesSilentClients() {
        QFETCH(int, messageCount);
        QSslSocket* socket = nullptr;
        const auto client = connectClient(&socket, handshake(5).repeated(messageCount));
        QVERIFY(socket);
        TcpSocketWorker::Shared shared;
        TcpSocketWorker worker(socket);
        const QSignalSpy departures(&worker, &TcpSocketWorker::clientLeft);
        worker.init(&shared);
        worker.onUserSessionBound();
        // The client stays connected but takes nothing, so most of the 32 MiB sent below remain
        // with the server. That is less than the 40 MiB it keeps after log-in, so nothing is
        // refused.
        client->setReadBufferSize(1);
        for (int i = 0; i < 8; ++i)
            worker.send(ServerErrorEvent(QString(4 << 20, u'x')), {});
        m_log->take();
        // Fires the timer now instead of after its real interval.
        worker.findChild<GreenTimer*>()->start(0);
        // The departure must be reported although the data could not be sent, and, with 5000
        // messages, although some may not have been handled.
        QTRY_COMPARE(departures.size(), 1);
        QCOMPARE(m_log->take().filter(u"Ping timeout; timeout:"_s).size(), 1);
        // The client sees the end only once it takes what lies before it.
        client->setReadBufferSize(0);
        QTRY_COMPARE(client->state(), QAbstractSocket::UnconnectedState);
    }

    void closesAConnectionWhoseReadingThrows() {
        QSslSocket* socket = nullptr;
        const auto client = connectClient(&socket, handshake(5));
        QVERIFY(socket);
        TcpSocketWorker::Shared shared;
        TcpSocketWorker worker(socket);
        // Sender and receiver live on the same thread, so the exception passes straight through
        // the signal into the worker's reading.
        connect(&worker, &TcpSocketWorker::networkMessageCreated, this, [] { throw std::bad_alloc(); });
        const QSignalSpy disconnects(&worker, &TcpSocketWorker::disconnectedFromHost);
        worker.init(&shared);
        // The worker has caught it and closed the connection before init returns, with no run of
        // the event loop, and the test itself never sees the exception.
        QCOMPARE(disconnects.size(), 1);
        QVERIFY(m_log->take().contains(u"std::exception: std::bad_alloc"_s));
    }
};

REGISTER_TEST(TcpConnectionTest)
#include "TcpConnectionTest.moc"
