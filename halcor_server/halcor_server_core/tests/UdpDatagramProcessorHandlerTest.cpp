/*
 * Sends encrypted voice frames over UDP through a running server and checks who receives them.
 * Three people get a user, a session and a voice client; one of them talks, and the frames heard
 * are written as a string of digits. Between checks the intercom summaries, a diagnostic setting
 * and the memberships change. The clients stay the same throughout, so the changes have to take
 * effect on existing connections.
 */
#include "RoomType.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "VoiceClient.h"
#include "voip/TransmitOpusFrameCommand.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

struct Person {
    Person(ServerFixture* server, const QString& name)
        : userId(server->engine.addUser(name)), session(server->addSession(userId)) {}

    void useIntercomIn(qint64 roomId) const {
        session->setUserIntercomSummary(UserIntercomSummary(userId, {roomId}, {roomId}, {}, {}));
    }

    // The client needs the session's key, which may come later than the session, so this waits for
    // it first. The client is made on the first call and kept, with the address and key of that
    // moment.
    VoiceClient& voice(const ServerFixture& server) {
        if (!QTest::qWaitFor([this] { return !session->udpCryptKey().isEmpty(); }))
            qFatal("The session gets no key.");
        if (!client)
            client = std::make_unique<VoiceClient>(server->currentlyListeningHostPort(),
                                                   session->userSessionId(), session->udpCryptKey());
        return *client;
    }

    qint64 userId;
    UserSession* session;
    std::unique_ptr<VoiceClient> client;
};

} // namespace

class UdpDatagramProcessorHandlerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void letsMembersTalkAsLongAsTheyAreMembers() {
        ServerFixture server;
        Person ann(&server, u"ann"_s);
        Person bob(&server, u"bob"_s);
        Person cid(&server, u"cid"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann.userId, bob.userId});
        // How many of her frame hears each, Ann included.
        const auto heardFromAnn = [&] {
            // Empties what earlier rounds left behind. The first round also creates the clients,
            // which is why they can be used directly below.
            for (Person* person : {&ann, &bob, &cid})
                person->voice(server).takeMessages();
            ann.client->send(TransmitOpusFrameCommand(roomId, HalcorAudioFrame("voice"_ba, 1, 2)));
            QString counts;
            for (const Person* person : {&ann, &bob, &cid})
                counts += QString::number(person->client->takeMessages().size());
            return counts;
        };

        QTRY_COMPARE(heardFromAnn(), u"000"_s);
        for (const Person* person : {&ann, &bob, &cid})
            person->useIntercomIn(roomId);
        // Cid has set up the intercom too but is no member, so he hears nothing. Repeating the
        // check sends a new frame each time.
        QTRY_COMPARE(heardFromAnn(), u"010"_s);
        // With the first setting on, Ann gets her own frames back.
        ann.session->setUserSessionDiagnosticSettings(UserSessionDiagnosticSettings(true, false, false));
        QTRY_COMPARE(heardFromAnn(), u"110"_s);

        UserToRoomRelationEngine* memberships = server.engine->userToRoomRelationEngine();
        memberships->createUserToRoomRelation(
            UserToRoomRelation(cid.userId, roomId, UserToRoomRelationProperties()));
        QTRY_COMPARE(heardFromAnn(), u"111"_s);
        memberships->deleteUserToRoomRelationByUserIdAndRoomId(bob.userId, roomId);
        QTRY_COMPARE(heardFromAnn(), u"101"_s);
        // Restarting the listeners must leave address and keys valid, because the clients are not
        // made anew.
        server->restartTcpUdpListeners();
        QTRY_COMPARE(heardFromAnn(), u"101"_s);
        // Without her membership Ann reaches nobody, herself included.
        memberships->deleteUserToRoomRelationByUserIdAndRoomId(ann.userId, roomId);
        QTRY_COMPARE(heardFromAnn(), u"000"_s);
    }
};

REGISTER_TEST(UdpDatagramProcessorHandlerTest)
#include "UdpDatagramProcessorHandlerTest.moc"
