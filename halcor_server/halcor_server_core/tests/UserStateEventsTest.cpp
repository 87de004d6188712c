/*
 * Follows, as a list of short texts, what one connected client receives while sessions of two
 * users come, change and go. World sets up the server, the users, their room and the observing
 * client; logIn ties further clients to new sessions, and takeEvents collects messages until
 * enough of them have been turned into text. Taking events empties the queue, and the steps of a
 * test build on the state left by the steps before, so their order matters.
 */
#include "IntercomSummaryManager.h"
#include "PresenceStatusManager.h"
#include "RoomPermissions.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "UserSessionInfo.h"
#include "presence_status/PresenceStatusChangedEvent.h"
#include "user_intercom/UserIntercomSummaryChangedEvent.h"
#include "user_session/UserSessionCreatedEvent.h"
#include "user_session/UserSessionDeletedEvent.h"
#include "user_session/UserSessionInfoChangedEvent.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// An empty set gives an empty text, which is why some expected events read "listens " with nothing
// behind the space. {1, 2} gives "1,2".
QString toText(const FlatSet<qint64>& numbers) {
    QStringList texts;
    for (const qint64 number : numbers)
        texts.append(QString::number(number));
    return texts.join(u',');
}

// An address of 0 stands for a session that has no connection at the moment.
QString toText(const UserSessionInfo& info) {
    return info.clientIpV4Address() == 0 ? u"absent"_s : QHostAddress(info.clientIpV4Address()).toString();
}

} // namespace

// What Ann's client is told of Bob, who shares a room with her, and of her own sessions.
class UserStateEventsTest : public QObject {
    Q_OBJECT

    struct World {
        // Members are initialised from top to bottom: the room needs both users, and the observer
        // needs the server and a session of Ann's. They are destroyed in reverse, so the observer
        // goes before its server.
        ServerFixture server;
        qint64 ann = server.engine.addUser(u"ann"_s);
        qint64 bob = server.engine.addUser(u"bob"_s);
        qint64 roomId = server.engine.addRoom(RoomType::Public, {ann, bob});
        ClientFixture observer{server.get(), server.addSession(ann)};

        // Binds the client to a new session at once, as a log-in does.
        UserSession* logIn(qint64 userId, const ClientFixture& client,
                           const ClientType& clientType = ClientType::LinuxDesktop,
                           const QString& clientDeviceToken = {}) {
            UserSession* userSession = server.addSession(userId, clientType, clientDeviceToken);
            client.connection()->setUserSessionId(userSession->userSessionId());
            return userSession;
        }

        // The next so many, and whatever has come with them.
        QStringList takeEvents(int count) {
            QStringList events;
            const QDeadlineTimer deadline(30'000);
            // On a timeout the events so far are returned, and the comparison in the test shows
            // what is missing. One pass may also bring more than count; the surplus stays in the
            // list and makes the comparison fail.
            while (events.size() < count && !deadline.hasExpired())
                appendNewEvents(&events);
            return events;
        }

        void appendNewEvents(QStringList* events) {
            for (const auto& message : observer.takeMessages()) {
                // A presence message without Bob matches none of the branches and leaves no text,
                // so Ann's own presence does not disturb the tests.
                if (const auto* presence = dynamic_cast<const PresenceStatusChangedEvent*>(message.get());
                    presence && presence->presenceStatuses().contains(bob))
                    events->append(presence->presenceStatuses().value(bob).name());
                else if (const auto* intercom =
                             dynamic_cast<const UserIntercomSummaryChangedEvent*>(message.get()))
                    events->append(u"listens "_s +
                                   toText(intercom->userIntercomSummary().roomIdsToReceiveAudioFrom()));
                else if (const auto* created = dynamic_cast<const UserSessionCreatedEvent*>(message.get()))
                    events->append(u"created "_s + toText(created->userSessionInfo()));
                else if (const auto* changed =
                             dynamic_cast<const UserSessionInfoChangedEvent*>(message.get()))
                    events->append(u"changed "_s + toText(changed->userSessionInfo()));
                else if (dynamic_cast<const UserSessionDeletedEvent*>(message.get()))
                    events->append(u"deleted"_s);
            }
        }
    };

private Q_SLOTS:
    void showsEachPresenceOnce() {
        World world;
        PresenceStatusManager* manager = world.server->presenceStatusManager();
        const auto choose = [&](const PresenceStatus& status) {
            manager->setUserDefinedPresenceStatus(world.bob, status);
        };

        ClientFixture desktop(world.server.get());
        ClientFixture laptop(world.server.get());
        UserSession* atDesktop = world.logIn(world.bob, desktop);
        // Looking before the announcement must not swallow it.
        QCOMPARE(manager->finalPresenceStatusByUserId(world.bob), PresenceStatus::Available);
        QCOMPARE(world.takeEvents(1), QStringList({u"Available"_s}));

        UserSession* atLaptop = world.logIn(world.bob, laptop);
        atDesktop->setIdleState(true);
        // Runs the event loop while the desktop is idle and the laptop is not, so that work put
        // off until then meets this in-between state and not just the final one.
        QTest::qWait(0);
        atLaptop->setIdleState(true);
        QCOMPARE(world.takeEvents(1), QStringList({u"Away"_s}));
        atLaptop->setIdleState(false);
        QCOMPARE(world.takeEvents(1), QStringList({u"Available"_s}));

        // Only the first set after the user id shows up in the text. It is empty here, yet the
        // change of the other sets is told, and they do not make Bob busy.
        atLaptop->setUserIntercomSummary(
            UserIntercomSummary(world.bob, {}, {}, {world.roomId}, {world.roomId}));
        QCOMPARE(world.takeEvents(1), QStringList({u"listens "_s}));
        // Now the room is in the second set, and that one brings BusyMeeting along.
        atLaptop->setUserIntercomSummary(UserIntercomSummary(world.bob, {}, {world.roomId}, {}, {}));
        QCOMPARE(world.takeEvents(2), QStringList({u"listens "_s, u"BusyMeeting"_s}));

        choose(PresenceStatus::BusyWorking);
        QCOMPARE(world.takeEvents(1), QStringList({u"BusyWorking"_s}));
        // Both sessions are idle from here on, but the chosen BusyWorking hides that, so no Away
        // may arrive before the Offline chosen next.
        atLaptop->setIdleState(true);
        QTest::qWait(0);
        choose(PresenceStatus::Offline);
        QCOMPARE(world.takeEvents(1), QStringList({u"Offline"_s}));
        // Choosing Available does not force it: the state of the sessions counts again, and as
        // both are idle the result is Away.
        choose(PresenceStatus::Available);
        QCOMPARE(world.takeEvents(1), QStringList({u"Away"_s}));
        // One active session is enough to end Away. BusyMeeting returns because the laptop's
        // summary still holds the room, although the laptop itself is idle.
        atDesktop->setIdleState(false);
        QCOMPARE(world.takeEvents(1), QStringList({u"BusyMeeting"_s}));

        // The laptop's session goes with its connection and takes its summary along, which leaves
        // the active desktop.
        laptop.disconnect();
        QCOMPARE(world.takeEvents(2), QStringList({u"listens "_s, u"Available"_s}));
        desktop.disconnect();
        QCOMPARE(world.takeEvents(1), QStringList({u"Offline"_s}));
    }

    void knowsPhonesAndWebSessions() {
        World world;
        ClientFixture phone(world.server.get());
        UserSession* onPhone = world.logIn(world.bob, phone, ClientType::iOS, u"token"_s);
        QCOMPARE(world.takeEvents(1), QStringList({u"Available"_s}));
        // With a push token the phone's session outlives its connection, so Bob becomes Away and
        // not Offline.
        phone.disconnect();
        QCOMPARE(world.takeEvents(1), QStringList({u"Away"_s}));
        // This web session counts as present although no client is bound to it.
        UserSession* onWeb = world.server.addSession(world.bob, ClientType::Web);
        QCOMPARE(world.takeEvents(1), QStringList({u"Available"_s}));
        onPhone->deleteLater();
        onWeb->deleteLater();
        QCOMPARE(world.takeEvents(1), QStringList({u"Offline"_s}));
    }

    void unitesTheIntercomsOfAllSessions() {
        World world;
        UserSession* first = world.server.addSession(world.bob, ClientType::Web);
        UserSession* second = world.server.addSession(world.bob, ClientType::Web);
        QCOMPARE(world.takeEvents(1), QStringList({u"Available"_s}));
        // The second round changes nothing and must not cause another event.
        for (int i = 0; i < 2; ++i)
            first->setUserIntercomSummary(UserIntercomSummary(world.bob, {1, 2}, {7}, {}, {8}));
        second->setUserIntercomSummary(UserIntercomSummary(world.bob, {2, 3}, {}, {9}, {}));
        // Each set is united by itself: {1, 2} and {2, 3} give {1, 2, 3}, while 7, 9 and 8 come
        // from one session each.
        QCOMPARE(world.server->intercomSummaryManager()->userIntercomSummaryByUserId(world.bob),
                 UserIntercomSummary(world.bob, {1, 2, 3}, {7}, {9}, {8}));
        // The first session alone accounts for BusyMeeting, but the presence is expected after
        // both summaries, and only once.
        QCOMPARE(world.takeEvents(3), QStringList({u"listens 1,2"_s, u"listens 1,2,3"_s, u"BusyMeeting"_s}));
        first->deleteLater();
        // Room 2 stays because the second session still listens to it; only 1 goes.
        QCOMPARE(world.takeEvents(1), QStringList({u"listens 2,3"_s}));
    }

    void showsTheUsersOwnSessions() {
        World world;
        ClientFixture desktop(world.server.get());
        world.logIn(world.ann, desktop);
        // Even the first event is expected to hold the address, since logIn binds the client right
        // after creating the session.
        QCOMPARE(world.takeEvents(2), QStringList({u"created 127.0.0.1"_s, u"changed 127.0.0.1"_s}));
        desktop.disconnect();
        QCOMPARE(world.takeEvents(1), QStringList({u"deleted"_s}));

        ClientFixture phone(world.server.get());
        UserSession* onPhone = world.logIn(world.ann, phone, ClientType::Android, u"token"_s);
        QCOMPARE(world.takeEvents(2), QStringList({u"created 127.0.0.1"_s, u"changed 127.0.0.1"_s}));
        phone.disconnect();
        // Unlike the desktop's, this session stays without a connection and is deleted only by the
        // call below.
        QCOMPARE(world.takeEvents(1), QStringList({u"changed absent"_s}));
        onPhone->deleteLater();
        QCOMPARE(world.takeEvents(1), QStringList({u"deleted"_s}));
    }
};

REGISTER_TEST(UserStateEventsTest)
#include "UserStateEventsTest.moc"
