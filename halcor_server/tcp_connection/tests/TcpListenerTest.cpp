/*
 * Runs a real TcpListener on a local port and checks what it makes of a client's first bytes, with
 * and without TLS: it hands the socket over as one of three kinds of connection, closes it or
 * waits for more. listen() has to come before connectToListener(), which needs the port. The
 * listener's signals and the client's disconnected signal then write the verdict to m_outcome,
 * which the tests poll while the event loop runs. Further tests take file descriptors away,
 * destroy the listener midway, or fork a child that is expected to exit.
 */
#include "TcpListener.h"
#include "LogCapture.h"
#include "TestRegistry.h"
#include "TlsClient.h"

#include <QRegularExpression>
#include <QThread>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

// A TLS record header (type 0x16, version 0x0301, length 6) and the six bytes it announces:
// handshake type 1, body length 2 and the body 0x0303.
const QByteArray clientHello = QByteArray::fromHex("1603010006010000020303");
// The empty line that would end the header is missing, so a WebSocket verdict on this has to come
// before the header is complete. The mixed case of "connection: UPGRADE" must not matter either.
const QByteArray upgrade =
    "GET /events HTTP/1.1\r\nconnection: UPGRADE\r\nHost: h\r\nUpgrade: websocket\r\n"_ba;

// The size includes the 26 bytes of the start and must not be smaller: 32'768 leaves 32'742 bytes
// of filler. No line break follows the filler, so the header stays open.
QByteArray unendedRequest(qsizetype size) {
    const QByteArray start = "GET / HTTP/1.1\r\nX-Filler: "_ba;
    return start + QByteArray(size - start.size(), 'x');
}

// Without what the threads of other tests still have to say.
QString takeLog(LogCapture* capture) {
    return capture->take()
        .filter(QRegularExpression(u"^(?!Destroyed;|Disconnected From Host;)"_s))
        .join(u'\n');
}

// While it lives, the process can open only so many files more.
class FileShortage {
public:
    // Takes every free descriptor below the lowered limit, then gives back freeCount of them. That
    // must not be more than were taken, since back() needs a vector that is not empty.
    explicit FileShortage(size_t freeCount) {
        getrlimit(RLIMIT_NOFILE, &m_limit);
        // Only the soft limit goes down. The hard limit stays, because an ordinary process could
        // not raise it again in the destructor.
        const rlimit lowered = {256, m_limit.rlim_max};
        setrlimit(RLIMIT_NOFILE, &lowered);
        // Ends when dup() returns -1, which is how a full descriptor table shows itself.
        for (int file; (file = ::dup(STDOUT_FILENO)) >= 0;)
            m_files.push_back(file);
        for (; freeCount > 0; --freeCount) {
            ::close(m_files.back());
            m_files.pop_back();
        }
    }
    ~FileShortage() {
        for (const int file : m_files)
            ::close(file);
        setrlimit(RLIMIT_NOFILE, &m_limit);
    }
    // A copy would close the same descriptor numbers a second time, when they may already belong
    // to something else.
    FileShortage(const FileShortage&) = delete;
    FileShortage& operator=(const FileShortage&) = delete;

private:
    rlimit m_limit;
    std::vector<int> m_files;
};

// How a listener dealt with a client.
enum Outcome { Waiting, Closed, Frames, Http, WebSocket };

} // namespace

class TcpListenerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<TcpListener> m_listener;
    // Written by the lambdas of listen() and connectToListener(), and set back by init() before
    // each test function and each data row.
    Outcome m_outcome = Waiting;
    std::unique_ptr<QTcpSocket> m_accepted;

    // Port 0 lets the system pick a free port, which the clients then ask the listener for. An
    // empty pair gives a listener that cannot do TLS.
    void listen(const SslCertificate& pair) {
        LogCapture capture;
        m_listener = std::make_unique<TcpListener>(HostPort(u"localhost"_s, 0), pair.certificate,
                                                   pair.privateKey, nullptr);
        const auto take = [this](Outcome outcome) {
            return [this, outcome](QTcpSocket* socket) {
                m_outcome = outcome;
                // The test owns the socket from here on; it lives until the next one replaces it
                // or init() runs.
                m_accepted.reset(socket);
            };
        };
        connect(m_listener.get(), &TcpListener::newDataFrameConnection, this, take(Frames));
        connect(m_listener.get(), &TcpListener::newHttpConnection, this, take(Http));
        connect(m_listener.get(), &TcpListener::newWebSocketConnection, this, take(WebSocket));
    }

    // The encrypted variant takes the host as a string, hence the literal address. Any
    // disconnection counts as Closed, even one that follows a handover.
    void connectToListener(TlsClient* client, bool isEncrypted) {
        connect(client, &QAbstractSocket::disconnected, this, [this] { m_outcome = Closed; });
        if (isEncrypted)
            client->connectToHostEncrypted(u"127.0.0.1"_s, m_listener->serverPort());
        else
            client->connectToHost(m_listener->serverAddress(), m_listener->serverPort());
    }

private Q_SLOTS:
    void init() {
        m_outcome = Waiting;
        m_accepted.reset();
    }

    void tellsProtocolsApart_data() {
        QTest::addColumn<bool>("isEncrypted");
        QTest::addColumn<QByteArray>("sent");
        QTest::addColumn<int>("outcome");
        QTest::addColumn<QString>("log");

        const QString unknown = u"Unknown protocol on \"127.0.0.1\""_s;
        // These rows expect the same verdict with and without TLS. The three after the loop depend
        // on the encryption.
        for (const bool isEncrypted : {false, true}) {
            const auto row = [isEncrypted](const char* name, const QByteArray& sent, Outcome outcome,
                                           const QString& log = QString()) {
                QTest::addRow("%s, %s", isEncrypted ? "TLS" : "plain", name)
                    << isEncrypted << sent << int(outcome) << log;
            };
            row("nothing", {}, Waiting);
            // One byte short of a verdict: the same text with a colon, eight bytes, is decided at
            // once further down.
            row("seven bytes", "TOVRNDF"_ba, Waiting);
            // The _ba literal knows its length, so the leading zero byte does not cut it short.
            row("garbage", "\0\xff garbage"_ba, Closed, unknown);
            row("lower-case method", "post / HTTP/1.1\r\n"_ba, Closed, unknown);
            row("POST", "POST /api"_ba, Http);
            row("OPTIONS", "OPTIONS "_ba, Http);
            row("unfinished GET", "GET / HTTP/1.1\r\nHost: h\r\n"_ba, Waiting);
            row("GET", "GET / HTTP/1.1\r\nHost: h\r\n\r\n"_ba, Http);
            row("upgrade", upgrade, WebSocket);
            row("upgrade among other tokens",
                "GET / HTTP/1.1\r\nUpgrade: websocket\r\nConnection: keep-alive, Upgrade\r\n\r\n"_ba, Http);
            // The limit is 32'768 bytes without the end of the header: exactly that many still
            // wait, one more closes the connection.
            row("longest GET header", unendedRequest(32'768), Waiting);
            row("too long GET header", unendedRequest(32'769), Closed, unknown);
            row("endless GET line", "GET /"_ba + QByteArray(40'000, 'x'), Closed, unknown);
            // The record length 0x2003 is 8195: four bytes of handshake header and a body of
            // 0x1fff, or 8191. The next row has one byte more in both lengths and is refused,
            // although only nine bytes are sent each time.
            row("longest greeting", QByteArray::fromHex("1603012003 01001fff"), Waiting);
            row("too long greeting", QByteArray::fromHex("1603012004 01002000"), Closed, unknown);
            // The first record holds a single byte, the handshake type, so the handshake's own
            // length would only come in a second record.
            row("greeting that hides its length", QByteArray::fromHex("1603010001 01160301"), Closed,
                unknown);
        }
        QTest::newRow("frames without TLS")
            << false << "TOVRNDF:"_ba << int(Closed)
            << u"DataFrame protocol on non-encrypted socket is not supported \"127.0.0.1\""_s;
        QTest::newRow("frames") << true << "TOVRNDF:"_ba << int(Frames) << QString();
        QTest::newRow("TLS within TLS")
            << true << clientHello << int(Closed)
            << u"Trying to initiate SSL-Handshake on already encrypted socket, aborting connection..."_s;
    }
    void tellsProtocolsApart() {
        QFETCH(bool, isEncrypted);
        QFETCH(QByteArray, sent);
        QFETCH(int, outcome);
        QFETCH(QString, log);
        listen(testCertificate());
        LogCapture capture;

        TlsClient client;
        connectToListener(&client, isEncrypted);
        if (isEncrypted)
            QTRY_VERIFY(client.isEncrypted());
        client.write(sent);
        // Waiting is also the initial value, so the comparison below would pass at once. The pause
        // gives a wrong verdict time to arrive.
        if (outcome == Waiting)
            QTest::qWait(30);
        QTRY_COMPARE(int(m_outcome), outcome);
        QCOMPARE(takeLog(&capture), log);
        if (m_accepted) {
            // The listener may only peek at what it judges: the new owner must still find every
            // byte.
            QCOMPARE(m_accepted->readAll(), sent);
            QCOMPARE(m_accepted->socketOption(QAbstractSocket::LowDelayOption).toInt(), 1);
        }
    }

    void readsAHeaderThatComesByteByByte() {
        listen(SslCertificate());
        TlsClient client;
        connectToListener(&client, false);
        QVERIFY(client.waitForConnected());
        // Without this, the system could gather several bytes into one segment.
        client.setSocketOption(QAbstractSocket::LowDelayOption, 1);
        for (const char byte : upgrade) {
            QCOMPARE(m_outcome, Waiting);
            client.write(&byte, 1);
            QTest::qWait(1);
        }
        QTRY_COMPARE(m_outcome, WebSocket);
        QCOMPARE(m_accepted->readAll(), upgrade);
    }

    void greetsWhileTheMainThreadIsBusy() {
        listen(testCertificate());
        TlsClient client;
        connectToListener(&client, true);
        QVERIFY(client.waitForConnected());
        QCoreApplication::processEvents();  // accepts it
        QVERIFY(client.waitForEncrypted()); // without the event loop
    }

    // Does without connectToListener(), whose handler would set m_outcome to Closed. Here only a
    // handover could change it.
    void closesWhatIsUnderWayWhenItEnds() {
        listen(testCertificate());
        TlsClient clients[20];
        int closedCount = 0;
        for (TlsClient& client : clients) {
            connect(&client, &QAbstractSocket::disconnected, this, [&closedCount] { ++closedCount; });
            client.connectToHostEncrypted(u"127.0.0.1"_s, m_listener->serverPort());
            QVERIFY(client.waitForConnected());
        }
        QCoreApplication::processEvents();
        // The first one has been resolved, but nobody knows yet.
        QVERIFY(clients[0].waitForEncrypted());
        clients[0].write("TOVRNDF:");
        QVERIFY(clients[0].waitForBytesWritten());
        // Blocks without running the event loop, so a verdict reached meanwhile cannot be
        // delivered before the listener is gone.
        QThread::msleep(100);
        m_listener.reset();
        QTRY_COMPARE(closedCount, int(std::size(clients)));
        QCOMPARE(m_outcome, Waiting);
    }

    void refusesTlsWithoutCertificate() {
        listen(SslCertificate());
        LogCapture capture;
        TlsClient client;
        connectToListener(&client, true);
        QTRY_COMPARE(m_outcome, Closed);
        QCOMPARE(capture.take(), QStringList(u"Failed to initiate SSL-Handshake, m_certificate or/and "
                                             "m_privateKey are NULLs"_s));
    }

    // With ECDHE the server can sign its part as soon as it has the greeting. With plain RSA key
    // exchange it must first decrypt something the client sends later, so that cipher has to fail.
    // TLS 1.2 is forced because the cipher names of 1.3 no longer choose the key exchange.
    void computesItsPartWithoutWaitingForTheClient() {
        listen(testCertificate());
        for (const auto& [cipher, isAccepted] :
             {std::pair(u"ECDHE-RSA-AES256-GCM-SHA384"_s, true), {u"AES256-GCM-SHA384"_s, false}}) {
            TlsClient client;
            QSslConfiguration configuration = client.sslConfiguration();
            configuration.setProtocol(QSsl::TlsV1_2);
            configuration.setCiphers(cipher);
            client.setSslConfiguration(configuration);
            connectToListener(&client, true);
            QTRY_VERIFY(client.isEncrypted() || m_outcome == Closed);
            QCOMPARE(client.isEncrypted(), isAccepted);
        }
    }

    void asksNobodyForACertificate() {
        listen(testCertificate());
        TlsClient client;
        client.setLocalCertificate(testCertificate().certificate);
        client.setPrivateKey(testCertificate().privateKey);
        connectToListener(&client, true);
        // QSslSocket keeps this back until the handshake is over.
        client.write("TOVRNDF:");
        QTRY_COMPARE(m_outcome, Frames);
        QVERIFY(static_cast<QSslSocket*>(m_accepted.get())->peerCertificate().isNull());
    }

    void acceptsAgainAfterRunningOutOfFiles() {
        listen(SslCertificate());
        QTest::qWait(100); // its threads open files of their own when they start
        LogCapture capture;
        // No QSignalSpy: the sanitizers open files to look at its type.
        int errorCount = 0;
        connect(m_listener.get(), &QTcpServer::acceptError, [&errorCount] { ++errorCount; });
        auto shortage = std::make_unique<FileShortage>(1); // for the client

        TlsClient client;
        connectToListener(&client, false);
        // The system completes the connection without accept(), so this same client is still
        // queued when the shortage ends and needs no second attempt.
        const bool isRefused = QTest::qWaitFor([&] { return errorCount == 1; });
        shortage.reset();
        QVERIFY(isRefused);
        client.write("DELETE /");
        QTRY_COMPARE(m_outcome, Http);
    }

    void leavesTheLastFilesToTheServer() {
        listen(SslCertificate());
        LogCapture capture;
        {
            // Fifty descriptors would be plenty for one client, yet it must be turned away.
            const FileShortage shortage(50);
            TlsClient client;
            connectToListener(&client, false);
            QTRY_COMPARE(m_outcome, Closed);
        }
        TlsClient client;
        connectToListener(&client, false);
        client.write("DELETE /");
        QTRY_COMPARE(m_outcome, Http);
    }

    void listensOnNumericAddresses() {
        for (const QString& host : {u"0.0.0.0"_s, u"[::1]"_s})
            QVERIFY(TcpListener(HostPort(host, 0), QSslCertificate(), QSslKey(), nullptr).serverPort() > 0);
    }

    void endsTheProcessWhenItCannotListen_data() {
        QTest::addColumn<QString>("host");
        QTest::addColumn<bool>("isPortTaken");
        QTest::newRow("taken port") << u"127.0.0.1"_s << true;
        QTest::newRow("host name") << u"chat.example"_s << false;
        QTest::newRow("empty host") << QString() << false;
    }
    void endsTheProcessWhenItCannotListen() {
        QFETCH(QString, host);
        QFETCH(bool, isPortTaken);
        listen(SslCertificate());
        // Otherwise the child would inherit a copy of the unwritten output.
        std::fflush(stdout);
        const pid_t child = fork();
        if (child == 0) {
            // The threads of other tests do not exist in here, so nothing may wait for them.
            ::on_exit([](int status, void*) { ::_exit(status); }, nullptr);
            LogCapture capture;
            // The other two rows use port 0, so that only the host can be at fault.
            const TcpListener listener(HostPort(host, isPortTaken ? m_listener->serverPort() : 0),
                                       QSslCertificate(), QSslKey(), nullptr);
            // Reached only if the constructor returns; status 0 then fails the comparison with 255
            // in the parent.
            _exit(0);
        }
        int status = 0;
        QCOMPARE(waitpid(child, &status, 0), child);
        QVERIFY(WIFEXITED(status));
        QCOMPARE(WEXITSTATUS(status), 255);
    }
};

REGISTER_TEST(TcpListenerTest)
#include "TcpListenerTest.moc"
