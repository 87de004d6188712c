#include "ByteArrayWriter.h"
#include "DataFrame.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/LoginResponse.h"

#include <QLockFile>

#include <vector>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

const QString password = u"Correct-horse-9"_s;

int createAdministrator(const ServerProcess& server) {
    return server.runCommand({u"--create-administrator"_s, u"admin"_s}, password.toUtf8() + '\n');
}

QByteArray frame(const QByteArray& payload) {
    return DataFrame(payload).toByteArray();
}

QByteArray bomb() {
    ByteArrayWriter writer;
    writer.writeUInt16(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark);
    writer.writeUInt16(NetworkMessageType::HandshakeRequest);
    writer.writeByteArray(qCompress(QByteArray(200'000'000, '\0'), 1));
    return frame(writer.data());
}

} // namespace

// The real program, talked to as its clients do.
class HalcorServerAppTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() {
        QCOMPARE(createAdministrator(m_server), 0);
        m_server.start();
    }

    void changesAccountsOnlyWhileNoServerRuns() {
        QCOMPARE(createAdministrator(m_server), 1);
        QVERIFY(m_server.log().contains("is a server running on this storage directory?"));
    }

    void replacesTheLockOfAKilledServer() {
        const QTemporaryDir directory;
        QLockFile lockOfThisProcess(directory.filePath(u"lock"_s));
        QVERIFY(lockOfThisProcess.tryLock());
        // Nobody holds the copy, but the process that it names is alive.
        QVERIFY(QFile::copy(directory.filePath(u"lock"_s),
                            directory.filePath(u"halcor_server_database_v9.db.lock"_s)));
        QCOMPARE(m_server.runCommand(
                     {u"--storage-directory"_s, directory.path(), u"--create-administrator"_s, u"admin"_s},
                     password.toUtf8()),
                 0);
    }

    void closesWebClients() {
        QTcpSocket client;
        client.connectToHost(m_server.hostPort().host(), m_server.hostPort().port());
        client.write("GET / HTTP/1.1\r\n\r\n");
        QVERIFY(client.waitForDisconnected());
    }

    void servesTheNextClient_data() {
        QTest::addColumn<bool>("isEncrypted");
        QTest::addColumn<QByteArray>("bytes");
        const QByteArray handshake = HandshakeRequest(1, 21, HostPort(), {}).toFrame(false);
        const QByteArray signature = DataFrame::DataFrameSignature;
        QTest::newRow("greedy, never reads") << true << handshake.repeated(100'000);
        QTest::newRow("garbage") << false << QByteArray(100'000, 'x');
        QTest::newRow("garbage behind TLS") << true << QByteArray(100'000, 'x');
        QTest::newRow("endless garbage behind a message") << true << handshake + QByteArray(20'000'000, 'x');
        QTest::newRow("frame of negative length") << true << signature + QByteArray(100, '\xff');
        QTest::newRow("frames without a message") << true << frame("garbage").repeated(1000);
        QTest::newRow("bomb") << true << bomb().repeated(10);
        QTest::newRow("silent") << false << QByteArray();
        QTest::newRow("half a TLS greeting") << false << QByteArray::fromHex("16030102000100");
        QTest::newRow("silent behind TLS") << true << QByteArray();
        QTest::newRow("half a frame") << true << handshake.first(handshake.size() / 2);
    }

    void servesTheNextClient() {
        QFETCH(bool, isEncrypted);
        QFETCH(QByteArray, bytes);
        QSslSocket& hostile = *m_hostileClients.emplace_back(std::make_unique<QSslSocket>());
        hostile.setPeerVerifyMode(QSslSocket::VerifyNone);
        hostile.setReadBufferSize(1);
        if (isEncrypted)
            hostile.connectToHostEncrypted(m_server.hostPort().host(), m_server.hostPort().port());
        else
            hostile.connectToHost(m_server.hostPort().host(), m_server.hostPort().port());
        QVERIFY(isEncrypted ? hostile.waitForEncrypted() : hostile.waitForConnected());
        hostile.write(bytes);
        while (hostile.waitForBytesWritten()) {
        }

        ProtocolClient next(m_server.hostPort());
        QCOMPARE(next.logIn(u"admin"_s, password).status(), LoginResponseStatus::Success);
    }

    void cleanupTestCase() { QCOMPARE(m_server.stop(), 0); }

private:
    ServerProcess m_server{QCoreApplication::applicationDirPath() + "/halcor_server"_L1};
    // They stay: closing would take back what the server has not read yet.
    std::vector<std::unique_ptr<QSslSocket>> m_hostileClients;
};

REGISTER_TEST(HalcorServerAppTest)
#include "HalcorServerAppTest.moc"
