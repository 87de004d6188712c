/*
 * Sends voice frames between clients of one running server and checks who hears them, also after a
 * restart and during a flood of useless datagrams. A Person pairs a ProtocolClient for requests
 * with a VoiceClient for frames, both tied to one user session. Tests call useIntercomIn first and
 * then isHeardBy, which repeats a numbered frame until all listeners have it. A listener
 * recognizes a frame by that number alone.
 */
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "VoiceClient.h"
#include "call/AcceptCallRequest.h"
#include "call/StartCallRequest.h"
#include "handshake_login_logout/InitConnectionRequest.h"
#include "handshake_login_logout/InitConnectionResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "room/CreatePrivateRoomRequest.h"
#include "room/CreatePrivateRoomResponse.h"
#include "user/import_users/ImportUsersRequest.h"
#include "user_intercom/SetUserIntercomSummaryRequest.h"
#include "voip/OpusFrameEvent.h"
#include "voip/TransmitOpusFrameCommand.h"

#include <vector>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// A logged-in client that can talk and hear.
class Person {
public:
    // The log-in happens within the initializers, because the voice client can't be built without
    // the session id that the answer brings.
    Person(const HostPort& server, const QString& userName, ClientType clientType = ClientType::LinuxDesktop)
        : m_client(server),
          m_userSessionId(m_client
                              .ask<LoginResponse>(LoginRequest(Request::nextRequestId(), userName,
                                                               ProtocolClient::defaultPassword(), clientType,
                                                               userName, true))
                              .userSessionId()),
          m_voice(server, m_userSessionId, &m_client) {}

    // Comes back to the session that it had.
    Person(const HostPort& server, const QByteArray& userSessionId)
        : m_client(server), m_userSessionId(userSessionId), m_voice(server, userSessionId, [this] {
              // Runs while the arguments for m_voice are evaluated, so the connection has its old
              // session back before the voice client is built. The client and the session id
              // already exist by then.
              m_client.ask<InitConnectionResponse>(
                  InitConnectionRequest(Request::nextRequestId(), m_userSessionId));
              return &m_client;
          }()) {}

    ProtocolClient& client() { return m_client; }
    VoiceClient& voice() { return m_voice; }
    const QByteArray& userSessionId() const { return m_userSessionId; }

    // Voice messages that have come so far are dropped, so that the listening starts afresh.
    void useIntercomIn(qint64 roomId) {
        m_client.ask<SetUserIntercomSummaryResponse>(
            SetUserIntercomSummaryRequest(Request::nextRequestId(), {roomId}, {roomId}, {}, {}));
        m_voice.takeMessages();
    }

    // Says it again until everybody has heard it: the server tells the relay in its own time.
    bool isHeardBy(std::initializer_list<Person*> listeners) {
        // Shared by all persons and raised with each call, so a late frame of an earlier sentence
        // is not taken for this one. The repeats within a call keep the number, and hearing any
        // one of them is enough.
        static quint16 sentenceNumber = 0;
        ++sentenceNumber;
        QSet<Person*> hearers;
        const QDeadlineTimer deadline(30'000);
        // The hearers are a set, so a listener who hears two repeats still counts once. After 30
        // seconds the loop gives up and the result is false.
        while (hearers.size() < qsizetype(listeners.size()) && !deadline.hasExpired()) {
            say(-1, sentenceNumber);
            for (Person* listener : listeners) {
                if (listener->hears(sentenceNumber))
                    hearers.insert(listener);
            }
        }
        return hearers.size() == qsizetype(listeners.size());
    }

    // Returns when the server has passed it on.
    void say(qint64 roomId, quint16 sentenceNumber) {
        m_voice.send(TransmitOpusFrameCommand(roomId, HalcorAudioFrame("voice"_ba, sentenceNumber, 0)));
        m_voice.takeMessages();
    }

    // Takes all waiting voice messages, so frames with other numbers are gone afterwards and the
    // same frame can't be found twice.
    bool hears(quint16 sentenceNumber) {
        return std::ranges::any_of(m_voice.takeMessages(), [&](const VoiceClient::Message& message) {
            const auto event = message.dynamicCast<const OpusFrameEvent>();
            return event && event->audioFrame().rtpSequenceNumber() == sentenceNumber;
        });
    }

private:
    // The order of these fields matters: members are initialized as declared, and each one needs
    // those above it.
    ProtocolClient m_client;
    const QByteArray m_userSessionId;
    VoiceClient m_voice;
};

} // namespace

// Voice through the real program.
class VoiceTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() {
        m_server.startWithAdministrator();
        const auto administrator = m_server.logIn(u"admin"_s);
        m_ann = administrator->createUser(u"ann"_s);
        m_bob = administrator->createUser(u"bob"_s);
        administrator->createUser(u"eve"_s);
        m_roomId = administrator->createPublicRoom(u"Kitchen"_s, {m_ann, m_bob});
    }

    void goesToEverybodyInTheRoom() {
        Person administrator(m_server.hostPort(), u"admin"_s);
        Person ann(m_server.hostPort(), u"ann"_s);
        Person bob(m_server.hostPort(), u"bob"_s);
        // Imported members are announced to nobody.
        administrator.client().ask<ImportUsersResponse>(
            ImportUsersRequest(Request::nextRequestId(),
                               {UserToImport(u"cid"_s, ProtocolClient::defaultPassword(), UserStatus::Active,
                                             false, UserProperties(), {m_roomId}, {})}));
        Person cid(m_server.hostPort(), u"cid"_s);
        for (Person* person : {&ann, &bob, &cid})
            person->useIntercomIn(m_roomId);
        // Cid is checked as listener and as speaker, since the one could work without the other.
        QVERIFY(ann.isHeardBy({&bob, &cid}));
        QVERIFY(cid.isHeardBy({&ann, &bob}));
    }

    void worksInARoomCreatedAMomentAgoAndAfterARestart() {
        auto ann = std::make_unique<Person>(m_server.hostPort(), u"ann"_s);
        auto phone = std::make_unique<Person>(m_server.hostPort(), u"bob"_s, ClientType::iOS);
        const qint64 roomId =
            ann->client()
                .ask<CreatePrivateRoomResponse>(CreatePrivateRoomRequest(Request::nextRequestId(), m_bob))
                .createdRoomId();
        // Captures the pointers by reference, so after the restart it works with the new persons.
        const auto talk = [&] {
            ann->useIntercomIn(roomId);
            phone->useIntercomIn(roomId);
            QVERIFY(ann->isHeardBy({phone.get()}));
            QVERIFY(phone->isHeardBy({ann.get()}));
        };
        talk();

        // A copy, because userSessionId returns a reference into the person who is destroyed next.
        const QByteArray phonesSessionId = phone->userSessionId();
        phone.reset();
        ann.reset();
        QCOMPARE(m_server.stop(), 0);
        m_server.start();
        ann = std::make_unique<Person>(m_server.hostPort(), u"ann"_s);
        // The call starts while the phone is away. The phone then comes back with its session from
        // before the restart, without a new log-in, and has to be able to accept.
        ann->client().ask<StartCallResponse>(StartCallRequest(Request::nextRequestId(), roomId, {m_bob}));
        phone = std::make_unique<Person>(m_server.hostPort(), phonesSessionId);
        phone->client().ask<AcceptCallResponse>(AcceptCallRequest(Request::nextRequestId(), roomId, m_ann));
        // The answer to the accept request goes to the phone, so Ann's side has to be awaited
        // separately before the two talk.
        ann->client().waitForMessage(NetworkMessageType::CallAcceptedEvent);
        talk();
    }

    void doesNotComeFromStrangers() {
        Person ann(m_server.hostPort(), u"ann"_s);
        Person bob(m_server.hostPort(), u"bob"_s);
        Person eve(m_server.hostPort(), u"eve"_s);
        for (Person* person : {&ann, &bob, &eve})
            person->useIntercomIn(m_roomId);
        // Shows first that voice reaches Bob at all. Otherwise his not hearing Eve would prove
        // nothing.
        QVERIFY(ann.isHeardBy({&bob}));
        // The numbers from 60,000 on are far above those of isHeardBy, which start at 1, and still
        // fit into 16 bits.
        eve.say(m_roomId, 60'000);
        QVERIFY(!bob.hears(60'000));
        ann.say(m_roomId, 60'001);
        // Bob hears the very next frame from Ann, so he missed Eve's because it was hers and not
        // because his connection had failed.
        QVERIFY(bob.hears(60'001));
        QVERIFY(!eve.hears(60'001));
    }

    void survivesAFlood() {
        Person ann(m_server.hostPort(), u"ann"_s);
        Person bob(m_server.hostPort(), u"bob"_s);
        Person eve(m_server.hostPort(), u"eve"_s);
        // Has a made-up session id and key that belong to no log-in.
        VoiceClient stranger(m_server.hostPort(), QByteArray(32, 's'), QByteArray(32, 'k'));
        for (Person* person : {&ann, &bob})
            person->useIntercomIn(m_roomId);
        QVERIFY(ann.isHeardBy({&bob}));

        const QByteArray frame = TransmitOpusFrameCommand(m_roomId, HalcorAudioFrame()).toByteArray(false);
        // Properly sealed by Eve's voice client, but only the first three bytes of a command are
        // inside.
        const QByteArray cutFrame = eve.voice().seal(frame.first(3));
        ArgList unsealed;
        // Names Eve's real session by its hash, with only an empty part after it.
        unsealed.appendByteArray(NetworkMessage::userSessionIdHash(eve.userSessionId()));
        unsealed.appendByteArray({});
        const auto lineCount = [this] { return m_server.log().count('\n'); };
        const qsizetype lineCountBefore = lineCount();
        // Ten rounds of 1,000 times three datagrams make 30,000 in all. After each round Ann must
        // still get through to Bob.
        for (int round = 0; round < 10; ++round) {
            for (int i = 0; i < 1000; ++i) {
                stranger.sendDatagram(stranger.seal("noise"_ba));
                eve.voice().sendDatagram(unsealed.data());
                eve.voice().sendDatagram(cutFrame);
            }
            QVERIFY(ann.isHeardBy({&bob}));
        }
        // Nobody else writes to the log meanwhile.
        const qsizetype newLineCount = lineCount() - lineCountBefore;
        // The flood has to leave a trace in the log, but fewer than 500 lines for 30,000
        // datagrams, so the log can't grow with each of them.
        QVERIFY(newLineCount > 0);
        QVERIFY(newLineCount < 500);
    }

private:
    ServerProcess m_server;
    qint64 m_ann = -1;
    qint64 m_bob = -1;
    qint64 m_roomId = -1;
};

REGISTER_TEST(VoiceTest)
#include "VoiceTest.moc"
