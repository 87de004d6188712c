/*
 * Runs a UdpDatagramProcessor on a real local port and talks to it through VoiceClients, checking
 * what is heard, dropped and logged. A Relay gives the processor fixed room memberships and takes
 * sessions by direct calls; voice then goes in and comes back as datagrams. A session has to be
 * added before its client connects. As a rule a sender takes its own messages before a hearer's
 * are read, so that the frame has been handled by then.
 */
#include "UdpDatagramProcessor.h"
#include "LogCapture.h"
#include "TestRegistry.h"
#include "UserIntercomSummary.h"
#include "UserToRoomRelationSet.h"
#include "VoiceClient.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "voip/AudioFrameEvent.h"
#include "voip/OpusFrameEvent.h"
#include "voip/TransmitAudioFrameCommand.h"
#include "voip/TransmitOpusFrameCommand.h"

#include <QElapsedTimer>
#include <QFile>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// Stands in a frame for the rooms to which the session streams, in place of one room's id.
constexpr qint64 AllRooms = -1;
// Unscoped, so that the ids turn into qint64 by themselves where sessions, room sets and frames
// want them.
enum Room : qint64 { Kitchen = 10, Office = 20, Cellar = 30 };
enum User : qint64 { Ann = 1, Bob = 2, Cid = 3 };

// Binding without a port makes the system choose one. The socket closes on return, which leaves
// the port for the processor to bind.
quint16 freePort() {
    QUdpSocket socket;
    socket.bind(QHostAddress(QHostAddress::AnyIPv4));
    return socket.localPort();
}

// One login of a user. Id and key are made anew for each object, so Session{Bob} written twice
// gives two devices of the same Bob.
struct Session {
    qint64 userId;
    QByteArray id = AesCrypt::generateCryptKey();
    QByteArray key = AesCrypt::generateCryptKey();
};

// Ann is in the kitchen and the office, Bob in the kitchen, Cid in the office, and nobody in the cellar.
class Relay {
public:
    explicit Relay(const QString& host = u"0.0.0.0"_s) {
        m_processor.restartUdpListener(HostPort(host, m_port));
        UserToRoomRelationSet relations;
        for (const auto& [userId, roomId] :
             {std::pair(Ann, Kitchen), {Ann, Office}, {Bob, Kitchen}, {Cid, Office}})
            relations.insert(UserToRoomRelation(userId, roomId, UserToRoomRelationProperties()));
        // Membership is kept apart from what a session wishes to hear: a session gets a room's
        // voice only when its user is a member and its summary lists the room.
        m_processor.onUserToRoomRelationsChanged(relations);
    }

    UdpDatagramProcessor* operator->() { return &m_processor; }
    quint16 port() const { return m_port; }

    // The session is created first because the calls after it find it by its id. talksToRooms
    // matters for frames to AllRooms; a frame that names its room needs only the speaker's
    // membership.
    void addSession(const Session& session, const FlatSet<qint64>& hearsRooms,
                    const FlatSet<qint64>& talksToRooms = {}) {
        m_processor.onUserSessionCreated(session.userId, session.id,
                                         NetworkMessage::userSessionIdHash(session.id));
        m_processor.onUserSessionUdpCryptKeyChanged(session.id, session.key);
        m_processor.onUserSessionUserIntercomSummaryChanged(
            session.id, UserIntercomSummary(session.userId, hearsRooms, talksToRooms, {}, {}));
    }

    // The server knows where it is.
    std::unique_ptr<VoiceClient> connectClient(const Session& session,
                                               const QString& address = u"127.0.0.1"_s) {
        // Taking messages makes the client send something, and from that datagram the server
        // learns its address. A client made without this step is not yet reachable.
        auto client = std::make_unique<VoiceClient>(HostPort(address, m_port), session.id, session.key);
        client->takeMessages();
        return client;
    }

private:
    // Declared before the processor and set before the constructor's body runs, where the listener
    // is started on it.
    const quint16 m_port = freePort();
    UdpDatagramProcessor m_processor{nullptr};
};

// The tests look at the voice, the sender and the stream, not at the 7 and 8.
TransmitOpusFrameCommand opusFrame(qint64 roomId, const QByteArray& voice = "voice"_ba) {
    return TransmitOpusFrameCommand(roomId, HalcorAudioFrame(voice, 7, 8));
}

// "user: voice" of each frame.
QStringList takeVoices(VoiceClient* client) {
    QStringList voices;
    for (const VoiceClient::Message& message : client->takeMessages()) {
        // The cast to a reference throws when a message is of another type, so this suits only
        // clients that are sent nothing but Opus frames.
        const auto& event = dynamic_cast<const OpusFrameEvent&>(*message);
        voices.append(
            u"%1: %2"_s.arg(event.senderUserId()).arg(QString::fromUtf8(event.audioFrame().encodedData())));
    }
    return voices;
}

} // namespace

// Qt Test runs each private slot as a test, once for every row when a slot of the same name with
// _data exists.
class UdpDatagramProcessorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The columns are int, and QTest wants the exact type of a column, hence the casts of the enum
    // values.
    void letsTheRightOnesHear_data() {
        QTest::addColumn<int>("speaker");
        QTest::addColumn<int>("roomId");
        QTest::addColumn<QStringList>("hearers");
        const QStringList bob{u"Bob's phone"_s, u"Bob's desktop"_s};
        QTest::newRow("one room") << int(Ann) << int(Kitchen) << bob;
        QTest::newRow("one to which she does not stream") << int(Ann) << int(Office) << QStringList{u"Cid"_s};
        // Ann streams to the kitchen and the cellar. The kitchen gives both of Bob's devices, the
        // cellar has no members, and Cid is left out because the office is not among her streams.
        QTest::newRow("all to which she streams") << int(Ann) << int(AllRooms) << bob;
        QTest::newRow("one in which he is no member") << int(Cid) << int(Kitchen) << QStringList();
        // Bob's desktop asks to hear the cellar and Ann streams to it, yet neither is a member, so
        // nothing may arrive.
        QTest::newRow("nobody's") << int(Ann) << int(Cellar) << QStringList();
        QTest::newRow("he streams to none") << int(Cid) << int(AllRooms) << QStringList();
    }

    void letsTheRightOnesHear() {
        QFETCH(int, speaker);
        QFETCH(int, roomId);
        Relay relay;
        const Session ann{Ann}, annsTablet{Ann}, phone{Bob}, desktop{Bob}, cid{Cid}, silent{Bob};
        relay.addSession(ann, {Kitchen, Office}, {Kitchen, Cellar});
        // Hears no rooms, so it stays silent although its user is a member of the kitchen and the
        // office.
        relay.addSession(annsTablet, {});
        relay.addSession(phone, {Kitchen});
        relay.addSession(desktop, {Kitchen, Cellar});
        relay.addSession(cid, {Office});
        relay.addSession(silent, {Kitchen}); // has sent no datagram, so nobody knows where it is
        const auto annsClient = relay.connectClient(ann);
        const auto tabletClient = relay.connectClient(annsTablet);
        const auto phoneClient = relay.connectClient(phone, u"127.0.0.3"_s);
        const auto desktopClient = relay.connectClient(desktop);
        const auto cidsClient = relay.connectClient(cid);

        VoiceClient* speakersClient = speaker == Ann ? annsClient.get() : cidsClient.get();
        speakersClient->send(opusFrame(roomId));
        const QString heard = u"%1: voice"_s.arg(speaker);
        // Ann's own session hears the kitchen, but echo is not enabled, so the speaker must get
        // nothing back.
        QCOMPARE(takeVoices(speakersClient), QStringList());
        QStringList hearers;
        // Names are gathered in this order, so a row has to list its hearers likewise: the phone
        // before the desktop.
        for (const auto& [name, client] : {std::pair(u"Ann"_s, annsClient.get()),
                                           {u"Ann's tablet"_s, tabletClient.get()},
                                           {u"Bob's phone"_s, phoneClient.get()},
                                           {u"Bob's desktop"_s, desktopClient.get()},
                                           {u"Cid"_s, cidsClient.get()}}) {
            // A frame delivered twice adds its hearer's name twice and fails the comparison at the
            // end.
            for (const QString& voice : takeVoices(client)) {
                QCOMPARE(voice, heard);
                hearers.append(name);
            }
        }
        QTEST(hearers, "hearers");
    }

    void reachesClientsOverIPv6() {
        // Tries the IPv6 loopback address on a throwaway socket, so that a machine without it
        // skips the test instead of failing it.
        if (!QUdpSocket().bind(QHostAddress(QHostAddress::LocalHostIPv6)))
            QSKIP("This machine has no IPv6.");
        Relay relay(u"[::]"_s);
        const Session ann{Ann}, bob{Bob};
        relay.addSession(ann, {});
        relay.addSession(bob, {Kitchen});
        const auto annsClient = relay.connectClient(ann, u"::1"_s);
        const auto bobsClient = relay.connectClient(bob, u"::1"_s);
        annsClient->send(opusFrame(Kitchen));
        annsClient->takeMessages();
        QCOMPARE(takeVoices(bobsClient.get()), QStringList{u"1: voice"_s});
    }

    // Echo lets a session read back the stream numbers given to its own frames. A number belongs
    // to one session and one target: the same target keeps it, while another room or another
    // session of the same user gets a different one.
    void namesStreamsAndEchoes() {
        Relay relay;
        const Session ann{Ann}, tablet{Ann};
        for (const Session& session : {ann, tablet}) {
            relay.addSession(session, {Kitchen}, {Kitchen, Office});
            relay->onUserSessionIsVoiceEchoEnabledChanged(session.id, true);
        }
        const auto client = relay.connectClient(ann);
        const auto tabletClient = relay.connectClient(tablet);
        // Goes to two rooms but is echoed once: four frames sent make the four messages expected
        // below.
        client->send(opusFrame(AllRooms));
        client->send(TransmitAudioFrameCommand(OldHalcorAudioFrame("old voice"_ba, 5, 6)));
        client->send(opusFrame(Kitchen));
        client->send(opusFrame(Kitchen));
        const auto messages = client->takeMessages();
        // Stops the test on a mismatch, which also keeps the at() calls below within range.
        QCOMPARE(messages.size(), 4);
        const auto old = messages.at(1).dynamicCast<const AudioFrameEvent>();
        QVERIFY(old);
        QCOMPARE(old->senderUserId(), Ann);
        QCOMPARE(old->audioFrame().encodedData(), "old voice"_ba);
        QCOMPARE(old->audioFrame().sequenceNumber(), 5);
        QCOMPARE(old->audioFrame().timestampUtcMillis(), 6);
        const auto ssrc = [](const VoiceClient::Message& message) {
            return dynamic_cast<const OpusFrameEvent&>(*message).ssrc();
        };
        // The old command names no room and shares its stream with the Opus frame to AllRooms.
        QCOMPARE(ssrc(messages.at(0)), old->audioChannelId());
        QVERIFY(ssrc(messages.at(2)) != old->audioChannelId());
        QCOMPARE(ssrc(messages.at(2)), ssrc(messages.at(3)));

        // Throws away what has come so far, so that the first message taken next is the echo of
        // the tablet's own frame.
        tabletClient->takeMessages();
        tabletClient->send(opusFrame(Kitchen));
        QVERIFY(ssrc(tabletClient->takeMessages().constFirst()) != ssrc(messages.at(2)));
    }

    void dropsWhatItCannotServe_data() {
        QTest::addColumn<QByteArray>("message");
        QTest::newRow("nothing") << QByteArray();
        QTest::newRow("half a type") << "x"_ba;
        QTest::newRow("unknown type") << "\xff\xff"_ba;
        QTest::newRow("type of another service") << TcpPingRequest(1, 2, 3).toByteArray(false);
        // The first two bytes are the type; all that should follow is cut off.
        QTest::newRow("no arguments") << opusFrame(Kitchen).toByteArray(false).first(2);
        // The long run of one letter shrinks to a small datagram, but inflated it has 65'500 bytes
        // of voice, which leaves 7 of the 65'507 that a datagram can hold for everything else.
        QTest::newRow("frame that fits into no datagram once it is inflated") << [] {
            const QByteArray message = opusFrame(Kitchen, QByteArray(65'500, 'v')).toByteArray(false);
            const quint16 mark[] = {0x7F00};
            return QByteArray(reinterpret_cast<const char*>(mark), 2) + message.first(2) +
                   qCompress(message.sliced(2));
        }();
    }

    void dropsWhatItCannotServe() {
        QFETCH(QByteArray, message);
        const LogCapture log;
        Relay relay;
        const Session ann{Ann}, bob{Bob};
        relay.addSession(ann, {});
        relay.addSession(bob, {Kitchen});
        const auto annsClient = relay.connectClient(ann);
        const auto bobsClient = relay.connectClient(bob);
        // Sealed with Ann's right key, so the message gets past decryption and is turned down for
        // its content.
        annsClient->sendDatagram(annsClient->seal(message));
        // A good frame right after the bad one shows that neither the processor nor Ann's session
        // was harmed by it.
        annsClient->send(opusFrame(Kitchen));
        QVERIFY(annsClient->takeMessages().isEmpty());
        QCOMPARE(takeVoices(bobsClient.get()), QStringList{u"1: voice"_s});
    }

    void listensToTheRightKeyOnly() {
        LogCapture log;
        Relay relay;
        const Session ann{Ann}, bob{Bob}, stranger{Bob};
        relay.addSession(ann, {});
        relay.addSession(bob, {Kitchen});
        const auto annsClient = relay.connectClient(ann);
        const auto bobsClient = relay.connectClient(bob);
        // Empties the log, so that the comparison below sees only what the two strangers cause.
        log.take();

        VoiceClient liar(HostPort(u"127.0.0.1"_s, relay.port()), ann.id, stranger.key);
        VoiceClient unknown(HostPort(u"127.0.0.1"_s, relay.port()), stranger.id, stranger.key);
        liar.send(opusFrame(Kitchen, "lie"_ba));
        unknown.send(opusFrame(Kitchen, "who?"_ba));
        annsClient->send(opusFrame(Kitchen));
        annsClient->takeMessages();
        QCOMPARE(takeVoices(bobsClient.get()), QStringList{u"1: voice"_s});
        // One line for two bad frames: an unknown id is logged, a wrong key for a known id is not.
        QCOMPARE(log.take(), QStringList{u"UdpConnection not found by userSessionIdHash"_s});

        // A new key replaces the old one.
        relay->onUserSessionUdpCryptKeyChanged(ann.id, stranger.key);
        // With the new key the liar is now Ann's client, and the server learns its address from
        // this.
        liar.takeMessages();
        annsClient->send(opusFrame(Kitchen, "old key"_ba));
        liar.send(opusFrame(Kitchen, "new key"_ba));
        liar.takeMessages();
        QCOMPARE(takeVoices(bobsClient.get()), QStringList{u"1: new key"_s});

        // Nobody hears a session that has ended.
        relay->onUserSessionIsAboutToBeDestroyed(ann.id);
        // Takes away what Bob may still hold, so that a voice found below could come only from the
        // ended session.
        bobsClient->takeMessages();
        liar.send(opusFrame(Kitchen, "too late"_ba));
        QCOMPARE(takeVoices(bobsClient.get()), QStringList());
    }

    void cutsFloodsShort() {
        Relay relay;
        const Session ann{Ann}, tablet{Ann}, bob{Bob};
        relay.addSession(ann, {});
        relay.addSession(tablet, {});
        relay.addSession(bob, {Kitchen});
        const auto annsClient = relay.connectClient(ann);
        const auto tabletClient = relay.connectClient(tablet);
        const auto bobsClient = relay.connectClient(bob);

        // Neither pings nor what strangers send in her name keep Ann from being heard.
        VoiceClient liar(HostPort(u"127.0.0.1"_s, relay.port()), ann.id, bob.key);
        // None of these rounds may use up Ann's allowance, or the burst of 100 below would lose
        // frames.
        for (int i = 0; i < 200; ++i) {
            annsClient->takeMessages();
            liar.send(opusFrame(Kitchen));
        }
        QElapsedTimer timer;
        timer.start();
        const auto say = [&annsClient](int frameCount) {
            for (int i = 0; i < frameCount; ++i)
                annsClient->send(opusFrame(Kitchen));
        };
        say(100); // after a pause of the network
        tabletClient->takeMessages();
        QCOMPARE(takeVoices(bobsClient.get()).size(), 100);

        // Well beyond the allowance, so part of these frames is dropped.
        say(300);
        tabletClient->send(opusFrame(Kitchen, "tablet"_ba));
        tabletClient->takeMessages();
        QStringList voices = takeVoices(bobsClient.get());
        // The tablet has an allowance of its own, though its user is the same. Its frame was sent
        // last, so it comes last; taking it out leaves only Ann's to count.
        QCOMPARE(voices.takeLast(), u"1: tablet"_s);
        // At most one frame for every 4 ms since before the first burst: after 80 ms no more than
        // 20 of the 300 may have come through.
        QVERIFY(voices.size() <= timer.elapsed() / 4);

        annsClient->takeMessages(); // answered when she may talk again
        annsClient->send(opusFrame(Kitchen, "sorry"_ba));
        annsClient->takeMessages();
        QCOMPARE(takeVoices(bobsClient.get()), QStringList{u"1: sorry"_s});
    }

    void keepsAccountOfItsSessions() {
        LogCapture log;
        Relay relay;
        const Session ann{Ann};
        relay.addSession(ann, {});
        // The id is taken, so this is refused with a log line, though the user and the hash
        // differ.
        relay->onUserSessionCreated(Bob, ann.id, "other hash"_ba);
        relay->onUserSessionIsAboutToBeDestroyed("unknown"_ba);
        relay.connectClient(ann);
        const QStringList lines = log.take();
        QVERIFY(lines.contains(u"This UdpConnectionPool contains UdpConnection with given userSessionId"_s));
        QVERIFY(lines.contains(u"UdpConnection not found by userSessionId"_s));
    }

    void tellsHowMuchRoomTheKernelGrants() {
        // The kernel's limit in KiB, capped at the 4096 asked for: 212992 bytes give 208, and 8
        // MiB give 4096. A setting that can't be read counts as 0.
        const auto grantedKilobytes = [](const QString& setting) {
            QFile file("/proc/sys/net/core/"_L1 + setting);
            return file.open(QFile::ReadOnly) ? qMin(file.readAll().trimmed().toInt() / 1024, 4096) : 0;
        };
        // Has to exist before the relay, whose constructor binds the socket and so writes the
        // line.
        LogCapture log;
        const Relay relay;
        const QString sizes = u"%1 KiB to receive and %2 KiB to send of 4096"_s.arg(
            QString::number(grantedKilobytes(u"rmem_max"_s)),
            QString::number(grantedKilobytes(u"wmem_max"_s)));
        QCOMPARE(log.take().filter(sizes).size(), 1);
    }

    void endsTheApplicationWithoutAPort() {
        LogCapture log;
        QUdpSocket owner;
        QVERIFY(owner.bind(QHostAddress(QHostAddress::LocalHost)));
        UdpDatagramProcessor processor(nullptr);
        // One address whose port is already held by the other socket, and one that is no address
        // at all.
        for (const HostPort& hostPort :
             {HostPort(u"127.0.0.1"_s, owner.localPort()), HostPort(u"no address"_s, 1)}) {
            QVERIFY(!processor.restartUdpListener(hostPort));
            // An exit asked for before the event loop runs has no effect in Qt, so the processor
            // must ask from within the loop; otherwise this call would not return.
            QCOMPARE(QCoreApplication::exec(), 1);
            QCOMPARE(log.take(),
                     QStringList{u"Failed to bind UDP socket to: \"%1\""_s.arg(hostPort.toHostPortString())});
        }
    }
};

REGISTER_TEST(UdpDatagramProcessorTest)
#include "UdpDatagramProcessorTest.moc"
