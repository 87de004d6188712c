#include "ByteArrayWriter.h"
#include "DataFrame.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "TextMessageProperties.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/InitConnectionRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/TextMessageCreatedEvent.h"
#include "text_message/delete/DeleteTextMessageRequest.h"
#include "text_message/delete/TextMessageDeletedEvent.h"
#include "text_message/pagination/TextMessagesInRoomRequest.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"
#include "text_message/sync/TextMessagePagesRequest.h"
#include "text_message/sync/TextMessagePagesResponse.h"
#include "text_message/update/TextMessageChangedEvent.h"
#include "text_message/update/UpdateTextMessageRequest.h"
#include "text_message/update/UpdateTextMessageResponse.h"
#include "user_picture/SetUserPictureRequest.h"
#include "user_picture/UserPictureRequest.h"

#include <QDir>
#include <QElapsedTimer>
#include <QThread>

#include <csignal>
#include <limits>
#include <vector>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

void edit(ProtocolClient* client, qint64 textMessageId, const QString& text) {
    client->ask<UpdateTextMessageResponse>(
        UpdateTextMessageRequest(Request::nextRequestId(), textMessageId, TextMessageType::Regular,
                                 TextMarkupType::TextPlain, text, TextMessageProperties().toByteArray()));
}

// What the server has told about text messages, a line each. Other events come in their own time.
QStringList takeConversation(ProtocolClient* client) {
    QStringList lines;
    for (const ProtocolClient::Message& message : client->takeMessages()) {
        QString line = message->type().name();
        if (!line.contains("TextMessage"_L1))
            continue;
        if (const auto* created = dynamic_cast<const TextMessageCreatedEvent*>(message.get()))
            line += ' '_L1 + created->textMessage().text();
        else if (const auto* changed = dynamic_cast<const TextMessageChangedEvent*>(message.get()))
            line += ' '_L1 + changed->textMessage().text();
        else if (const auto* deleted = dynamic_cast<const TextMessageDeletedEvent*>(message.get()))
            line += ' '_L1 + QString::number(deleted->textMessageId());
        lines.append(line);
    }
    return lines;
}

// A line for each page of two, the newest first.
QStringList pageBackThroughRoom(ProtocolClient* client, qint64 roomId) {
    QStringList pages;
    qint64 boundary = std::numeric_limits<qint64>::max();
    while (true) {
        const TextMessageSet page =
            client
                ->ask<TextMessagesInRoomResponse>(TextMessagesInRoomRequest(
                    Request::nextRequestId(), roomId, 0, boundary, 2, MessageFetchDirection::Previous))
                .textMessages();
        if (page.isEmpty())
            return pages;
        QStringList texts;
        for (const TextMessage& textMessage : page)
            texts.append(textMessage.text());
        pages.append(texts.join(u", "_s));
        boundary = page.begin()->textMessageId();
    }
}

QByteArray frame(const QByteArray& payload) {
    return DataFrame(payload).toByteArray();
}

QByteArray compressed(NetworkMessageType::Value type, const QByteArray& args) {
    ByteArrayWriter writer;
    writer.writeUInt16(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark);
    writer.writeUInt16(type);
    writer.writeByteArray(qCompress(args, 1));
    return frame(writer.data());
}

} // namespace

// The real program, talked to as its clients do.
class HalcorServerAppTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { m_server.startWithAdministrator(); }

    void changesAccountsOnlyWhileNoServerRuns() {
        QCOMPARE(m_server.runCommand({u"--create-administrator"_s, u"eve"_s}, "secret\n"), 1);
        QVERIFY(m_server.log().contains("is a server running on this storage directory?"));
    }

    void tellsWhyItCannotLockItsStorage() {
        const ServerProcess server;
        QDir().mkpath(server.storageDirectory() + "/halcor_server_database_v9.db.lock"_L1);
        QCOMPARE(server.runCommand({u"--has-administrator"_s}), 1);
        QVERIFY(server.log().contains("Is a directory"));
    }

    void letsPeopleTalk() {
        ProtocolClient administrator(m_server.hostPort());
        administrator.logIn(u"admin"_s);
        QCOMPARE(
            administrator.takeMessageNames(),
            QStringList({u"LoginResponse"_s, u"UdpCryptKeyChangedEvent"_s, u"PresenceStatusChangedEvent"_s,
                         u"UserSessionCreatedEvent"_s, u"UserSessionInfoChangedEvent"_s}));
        m_roomId = administrator.createPublicRoom(
            u"Kitchen"_s, {administrator.createUser(u"ann"_s), administrator.createUser(u"bob"_s)});
        administrator.waitForMessage(NetworkMessageType::DataSyncRequiredEvent);

        ProtocolClient ann(m_server.hostPort());
        ProtocolClient bob(m_server.hostPort());
        ann.logIn(u"ann"_s);
        bob.logIn(u"bob"_s);
        const qint64 question = ann.createTextMessage(m_roomId, u"Coffee?"_s);
        const qint64 comment = bob.createTextMessage(m_roomId, u"Yes!"_s, question);
        edit(&ann, question, u"Tea?"_s);
        ann.ask<DeleteTextMessageResponse>(DeleteTextMessageRequest(Request::nextRequestId(), question));

        const QString commentDeleted = u"TextMessageDeletedEvent %1"_s.arg(comment);
        const QString questionDeleted = u"TextMessageDeletedEvent %1"_s.arg(question);
        QCOMPARE(takeConversation(&ann),
                 QStringList({u"TextMessageCreatedEvent Coffee?"_s, u"CreateTextMessageResponse"_s,
                              u"TextMessageCreatedEvent Yes!"_s, u"TextMessageChangedEvent Tea?"_s,
                              u"UpdateTextMessageResponse"_s, commentDeleted, questionDeleted,
                              u"DeleteTextMessageResponse"_s}));
        QCOMPARE(takeConversation(&bob),
                 QStringList({u"TextMessageCreatedEvent Coffee?"_s, u"TextMessageCreatedEvent Yes!"_s,
                              u"CreateTextMessageResponse"_s, u"TextMessageChangedEvent Tea?"_s,
                              commentDeleted, questionDeleted}));
    }

    void answersAllQuestionsAboutALargeRoom() {
        constexpr int messageCount = 3000;
        constexpr int questionCount = 400; // the answers are more than may wait for a client altogether
        ProtocolClient administrator(m_server.hostPort());
        administrator.logIn(u"admin"_s);
        const qint64 roomId = administrator.createPublicRoom(u"Archive"_s, {});
        for (int i = 0; i < messageCount; ++i)
            administrator.send(CreateTextMessageRequest(Request::nextRequestId(), roomId, 0,
                                                        TextMessageType::Regular, TextMarkupType::TextPlain,
                                                        u"text"_s, {}));
        administrator.takeMessages();

        const auto question = [roomId] {
            return TextMessagePagesRequest(Request::nextRequestId(), roomId, 1);
        };
        for (int i = 1; i < questionCount; ++i)
            administrator.send(question());
        administrator.waitForMessage(NetworkMessageType::TextMessagePagesResponse);
        QThread::msleep(1000); // without reading
        QCOMPARE(administrator.ask<TextMessagePagesResponse>(question()).textMessagePages().size(),
                 messageCount);
        QCOMPARE(administrator.takeMessagesOfType<TextMessagePagesResponse>().size(), questionCount);
    }

    void findsEverythingAfterItsEnd_data() {
        QTest::addColumn<bool>("isKilled");
        QTest::addColumn<QStringList>("pages");
        QTest::newRow("stopped") << false << QStringList{u"stopped 2, stopped 3"_s, u"stopped 1"_s};
        QTest::newRow("killed") << true
                                << QStringList{u"killed 2, killed 3"_s, u"stopped 3, killed 1"_s,
                                               u"stopped 1, stopped 2"_s};
    }

    void findsEverythingAfterItsEnd() {
        QFETCH(bool, isKilled);
        {
            ProtocolClient ann(m_server.hostPort());
            ann.logIn(u"ann"_s);
            for (int number = 1; number <= 3; ++number)
                ann.createTextMessage(m_roomId,
                                      u"%1 %2"_s.arg(QLatin1StringView(QTest::currentDataTag())).arg(number));
            ann.takeMessages(); // the last message is committed before anything later is answered
        }
        if (isKilled)
            m_server.kill();
        else
            QCOMPARE(m_server.stop(), 0);
        m_server.start();

        ProtocolClient bob(m_server.hostPort());
        bob.logIn(u"bob"_s);
        QTEST(pageBackThroughRoom(&bob, m_roomId), "pages");
    }

    void keepsALargePictureOnceForAllItsReceivers() {
        std::vector<std::unique_ptr<ProtocolClient>> receivers;
        for (int i = 0; i < 30; ++i)
            receivers.emplace_back(std::make_unique<ProtocolClient>(m_server.hostPort()))->logIn(u"admin"_s);
        const qint64 memoryBefore = m_server.resetPeakMemory();
        m_ann = std::make_unique<ProtocolClient>(m_server.hostPort());
        const LoginResponse login = m_ann->logIn(u"ann"_s);
        m_annsSessionId = login.userSessionId();
        m_userIdWithPicture = login.userId();
        m_ann->ask<SetUserPictureResponse>(SetUserPictureRequest(
            Request::nextRequestId(), m_userIdWithPicture, QByteArray(7'900'000, 'p'), {}));
        m_ann->takeMessages();
        QVERIFY(m_server.peakMemory() - memoryBefore < 250'000'000);
    }

    void servesTheNextClient_data() {
        QTest::addColumn<bool>("isEncrypted");
        QTest::addColumn<QByteArray>("bytes");
        const QByteArray handshake = HandshakeRequest(1, 21, HostPort(), {}).toFrame(false);
        const QByteArray signature = DataFrame::DataFrameSignature;
        const QByteArray session = handshake + InitConnectionRequest(2, m_annsSessionId).toFrame(false);
        const QByteArray bomb =
            compressed(NetworkMessageType::HandshakeRequest, QByteArray(200'000'000, '\0'));
        const auto aboutUsers = [](const QByteArray& bytes) {
            ArgList args;
            args.appendInt32(1);
            args.appendByteArray(bytes.repeated(1'000'000 / bytes.size()));
            return args.data();
        };
        const QByteArray megabytes = frame(QByteArray(8'000'000, 'x'));
        QTest::newRow("greedy, never reads") << true << handshake.repeated(100'000);
        QTest::newRow("garbage") << false << QByteArray(100'000, 'x');
        QTest::newRow("garbage behind TLS") << true << QByteArray(100'000, 'x');
        QTest::newRow("endless garbage behind a message") << true << handshake + QByteArray(20'000'000, 'x');
        QTest::newRow("frame of negative length") << true << signature + QByteArray(100, '\xff');
        QTest::newRow("frames without a message") << true << frame("garbage").repeated(1000);
        QTest::newRow("signatures without end") << true << signature.repeated(1'000'000);
        QTest::newRow("large frames before log-in") << true << megabytes.repeated(10);
        QTest::newRow("large frames without a message") << true << session + megabytes.repeated(10);
        QTest::newRow("bomb") << true << bomb.repeated(10);
        QTest::newRow("bomb after log-in") << true << session + bomb.repeated(10);
        QTest::newRow("wrong elements")
            << true
            << session + compressed(NetworkMessageType::UsersByUserIdsResponse, "\1\1"_ba.repeated(500'000));
        QTest::newRow("users without anything")
            << true
            << session + compressed(NetworkMessageType::ImportUsersRequest,
                                    aboutUsers(QByteArray::fromHex("1800000000")));
        QTest::newRow("unknown presence statuses")
            << true << session + compressed(NetworkMessageType::PresenceStatusesResponse, aboutUsers("\x7f"));
        QTest::newRow("asks for large pictures, never reads")
            << true << session + UserPictureRequest(3, m_userIdWithPicture, -1).toFrame(false).repeated(250);
        QTest::newRow("silent") << false << QByteArray();
        QTest::newRow("half a TLS greeting") << false << QByteArray::fromHex("16030102000100");
        QTest::newRow("silent behind TLS") << true << QByteArray();
        QTest::newRow("half a frame") << true << handshake.first(handshake.size() / 2);
    }

    void servesTheNextClient() {
        QFETCH(bool, isEncrypted);
        QFETCH(QByteArray, bytes);
        const qint64 memoryBefore = m_server.resetPeakMemory();
        const qsizetype logSizeBefore = m_server.log().size();
        QSslSocket& hostile = *m_hostileClients.emplace_back(std::make_unique<QSslSocket>());
        hostile.setPeerVerifyMode(QSslSocket::VerifyNone);
        hostile.setReadBufferSize(1);
        if (isEncrypted)
            hostile.connectToHostEncrypted(m_server.hostPort().host(), m_server.hostPort().port());
        else
            hostile.connectToHost(m_server.hostPort().host(), m_server.hostPort().port());
        QVERIFY(isEncrypted ? hostile.waitForEncrypted() : hostile.waitForConnected());
        hostile.write(bytes);
        while (hostile.waitForBytesWritten(1000)) {
        }

        QElapsedTimer timer;
        timer.start();
        ProtocolClient next(m_server.hostPort());
        QCOMPARE(next.logIn(u"admin"_s).status(), LoginResponseStatus::Success);
        QVERIFY(timer.elapsed() < 5000);
        QVERIFY(m_server.peakMemory() - memoryBefore < 150'000'000);
        QVERIFY(m_server.log().size() - logSizeBefore < 1'000'000);
    }

    void endsCleanlyWithItsTerminal() {
        ::kill(pid_t(m_server.processId()), SIGHUP);
        QCOMPARE(m_server.stop(), 0);
    }

private:
    ServerProcess m_server;
    qint64 m_roomId = -1;
    std::unique_ptr<ProtocolClient> m_ann; // stays, so that her session does
    QByteArray m_annsSessionId;
    qint64 m_userIdWithPicture = -1;
    // They stay: closing would take back what the server has not read yet.
    std::vector<std::unique_ptr<QSslSocket>> m_hostileClients;
};

REGISTER_TEST(HalcorServerAppTest)
#include "HalcorServerAppTest.moc"
