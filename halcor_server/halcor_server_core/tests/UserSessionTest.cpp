/*
 * Checks what a user session tells through its pool when it changes, how long it outlives its
 * connections, which client learns its key, and how the pool finds it. Every test builds a
 * ServerFixture of its own, so sessions do not carry over from one to the next. Part of what is
 * expected happens only when the event loop runs: the QTRY macros wait for that, while plain
 * comparisons cover what must hold at once.
 */
#include "UserSession.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "UdpCryptKeyChangedEvent.h"
#include "UserSessionPool.h"

#include <QAbstractEventDispatcher>
#include <QTimer>

using namespace Qt::StringLiterals;

class UserSessionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void reportsEveryChangeOnce() {
        ServerFixture server;
        UserSession* session = server.addSession(1, ClientType::Android, u"token"_s);
        QCOMPARE(session->voIpDeviceToken(), u"token"_s);

        QStringList changes;
        // The name is captured by copy because the temporary string it refers to is gone by the
        // time a signal arrives. Only the list is shared.
        const auto note = [&](auto signal, const QString& name) {
            connect(server->userSessionPool(), signal, this, [&changes, name] { changes << name; });
        };
        note(&UserSessionPool::userSessionIdleStateChanged, u"idle"_s);
        note(&UserSessionPool::userSessionUserIntercomSummaryChanged, u"intercom"_s);
        note(&UserSessionPool::userSessionDiagnosticSettingsChanged, u"diagnostics"_s);
        note(&UserSessionPool::userSessionClientDeviceTokenChanged, u"token"_s);
        note(&UserSessionPool::userSessionVoIpDeviceTokenChanged, u"VoIP token"_s);
        note(&UserSessionPool::userSessionPushNotificationEncryptionKeyChanged, u"key"_s);
        note(&UserSessionPool::userPushNotificationOptionsChanged, u"options"_s);

        for (int i = 0; i < 2; ++i) {
            session->setIdleState(true);
            session->setUserIntercomSummary(UserIntercomSummary(1, {7}, {}, {}, {}));
            session->setUserSessionDiagnosticSettings(UserSessionDiagnosticSettings(true, false, false));
            // On this Android session one call replaces both tokens, and the change of the VoIP
            // token is told first.
            session->setClientDeviceToken(u"new token"_s);
            session->setPushNotificationEncryptionKey("key"_ba);
            session->setUserPushNotificationOptions(UserPushNotificationOptions());
        }
        // Seven entries come from the first round. The second sets the same values again and may
        // add only the options, whose signal is expected even without a change.
        QCOMPARE(changes, QStringList({u"idle"_s, u"intercom"_s, u"diagnostics"_s, u"VoIP token"_s,
                                       u"token"_s, u"key"_s, u"options"_s, u"options"_s}));
        QCOMPARE(session->voIpDeviceToken(), u"new token"_s);
    }

    void livesAsLongAsItsClientCanComeBack_data() {
        QTest::addColumn<int>("clientType");
        QTest::addColumn<QString>("token");
        QTest::addColumn<bool>("survives");
        QTest::newRow("phone with a push token") << int(ClientType::iOS) << u"token"_s << true;
        QTest::newRow("phone without one") << int(ClientType::iOS) << QString() << false;
        QTest::newRow("desktop") << int(ClientType::MacOS) << u"token"_s << false;
    }
    void livesAsLongAsItsClientCanComeBack() {
        QFETCH(int, clientType);
        QFETCH(QString, token);
        QFETCH(bool, survives);
        ServerFixture server;
        // The QPointer turns null when the session is deleted, which is how the test sees whether
        // it survived.
        const QPointer<UserSession> session = server.addSession(1, ClientType::fromInt(clientType), token);
        ClientFixture first(server.get(), session);
        ClientFixture second(server.get(), session);
        session->setUserIntercomSummary(UserIntercomSummary(1, {7}, {7}, {}, {}));
        session->setUserSessionDiagnosticSettings(UserSessionDiagnosticSettings(true, true, true));
        session->pingStats().appendRoundTripTimeInMillis(5);

        first.disconnect();
        QTRY_VERIFY(!first.connection());
        // One connection is left, so the intercom summary must not be cleared yet.
        QVERIFY(!session->userIntercomSummary().roomIdsToReceiveAudioFrom().isEmpty());

        // What is put off while the last connection goes must find the user gone already.
        const UserSessionPool* pool = server->userSessionPool();
        // No size can be -1, so a timer that never fired is not taken for an empty list.
        int foundLater = -1;
        connect(pool, &UserSessionPool::lastConnectionForUserSessionIsAboutToBeDestroyed, this, [&] {
            QTimer::singleShot(0, this, [&] { foundLater = int(pool->userSessionsByUserId(1).size()); });
        });
        second.disconnect();
        QTRY_COMPARE(foundLater, survives ? 1 : 0);
        QTRY_COMPARE(!session.isNull(), survives);
        // The session is gone in these cases, and the checks below would go through a null
        // pointer.
        if (!survives)
            return;
        // A session that waits for its client starts afresh: room 7, the settings and the round
        // trip of 5 ms must be gone.
        QCOMPARE(session->userIntercomSummary(), UserIntercomSummary(1, {}, {}, {}, {}));
        QCOMPARE(session->userSessionDiagnosticSettings(), UserSessionDiagnosticSettings());
        QVERIFY(session->pingStats().roundTripTimesInMillis().isEmpty());
    }

    void tellsItsKeyToTheLatestConnection() {
        ServerFixture server;
        UserSession* session = server.addSession(1);
        // The key is not there yet when the session has been created, but comes while the event
        // loop runs. The clients connect after that, so that the signal emitted by hand is what
        // they are tested with.
        QVERIFY(session->udpCryptKey().isEmpty());
        QTRY_COMPARE(session->udpCryptKey().size(), 32);

        ClientFixture first(server.get(), session);
        ClientFixture second(server.get(), session);
        Q_EMIT session->udpCryptKeyChanged(session);
        QCOMPARE(first.takeMessageNames(), QStringList());
        const auto messages = second.takeMessages();
        QCOMPARE(messages.size(), 1);
        const auto* event =
            dynamic_cast<const client_server_protocol::UdpCryptKeyChangedEvent*>(messages.first().get());
        QVERIFY(event);
        QCOMPARE(event->udpCryptKey(), session->udpCryptKey());
    }

    void takesTheTimerOfItsKeyAlong() {
        ServerFixture server;
        // Qt makes the event dispatcher the parent of its single-shot timer objects, so a timer
        // left behind by the deleted session would show up as one child too many.
        const QObject* ownerOfSingleShots = QAbstractEventDispatcher::instance();
        const qsizetype count = ownerOfSingleShots->children().size();
        UserSession* session = server.addSession(1);
        QTRY_VERIFY(!session->udpCryptKey().isEmpty());
        delete session;
        QCOMPARE(ownerOfSingleShots->children().size(), count);
    }

    void canBeFoundUntilItsEndIsTold() {
        ServerFixture server;
        const UserSessionPool* pool = server->userSessionPool();
        UserSession* session = server.addSession(1);
        const QByteArray id = session->userSessionId();
        const QByteArray idHash = session->userSessionIdHash();
        // Adds up four ways to find the session, each worth 1. It only compares the pointer and
        // uses copies of the id and its hash, so it can also be called once the session is
        // deleted.
        const auto timesFound = [&] {
            return pool->userSessionsByUserId(1).count(session) + pool->allUserSessions().count(session) +
                   (pool->findUserSessionByUserSessionId(id) == session) +
                   (pool->findUserSessionByUserSessionIdHash(idHash) == session);
        };
        qsizetype foundAtTheEnd = 0;
        connect(pool, &UserSessionPool::userSessionIsAboutToBeDestroyed, this,
                [&] { foundAtTheEnd = timesFound(); });
        ClientFixture client(server.get(), session);
        delete session;
        QCOMPARE(foundAtTheEnd, 4);
        QCOMPARE(timesFound(), 0);
        QTRY_VERIFY(!client.isConnected());
    }

    void isListedOnceForSeveralRooms() {
        ServerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 eve = server.engine.addUser(u"eve"_s);
        const qint64 everybody = server.engine.addRoom(RoomType::Public, {ann, bob, eve});
        const qint64 twoOfThem = server.engine.addRoom(RoomType::Public, {ann, bob});
        UserSession* annsOld = server.addSession(ann);
        UserSession* annsNew = server.addSession(ann);
        UserSession* bobs = server.addSession(bob);
        UserSession* eves = server.addSession(eve);
        const UserSessionPool* pool = server->userSessionPool();
        // The first room yields four sessions and the second three, but these seven hits shrink to
        // four entries. Ann's newer session comes before her older one.
        QCOMPARE(pool->userSessionsByRoomIds({everybody, twoOfThem}), QList({annsNew, annsOld, bobs, eves}));
        QCOMPARE(pool->userSessionsByRoomIds({twoOfThem}), QList({annsNew, annsOld, bobs}));
    }
};

REGISTER_TEST(UserSessionTest)
#include "UserSessionTest.moc"
