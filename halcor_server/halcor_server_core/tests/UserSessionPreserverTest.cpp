/*
 * Checks which sessions are stored so that they survive a restart of the server, and when their
 * stored copies go away. A test adds or changes sessions on a ServerFixture and counts the
 * snapshots in the engine, or restarts the server and looks at the pool. Both sides matter: the
 * pool holds the sessions that work now, the engine those that can come back. The two may differ,
 * for example after a password change or when the disk is full.
 */
#include "FullDiskFixture.h"
#include "LogCapture.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "UserSessionPool.h"
#include "UserSessionSnapshot.h"
#include "UserSessionSnapshotEngine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {

constexpr qint64 Hour = 3'600'000;

// The time of last use is set back from now, which lets a test make old sessions without waiting.
// The other values differ from what an empty session would have, so that a restored one can be
// recognised by them.
UserSessionSnapshot snapshotOf(const QByteArray& id, qint64 userId, const ClientType& clientType,
                               qint64 unusedForMillis) {
    const UserSessionSnapshotProperties properties(clientType, u"token"_s, u"VoIP token"_s, "key"_ba, true,
                                                   UserPushNotificationOptions(false, {3}));
    return UserSessionSnapshot(id, userId, properties, QDateTime::currentMSecsSinceEpoch() - unusedForMillis);
}

int storedCount(const ServerFixture& server) {
    return int(server.engine->userSessionSnapshotEngine()->allUserSessionSnapshots().size());
}

} // namespace

class UserSessionPreserverTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void storesWhatCanComeBack() {
        ServerFixture server;
        const qint64 userId = server.engine.addUser(u"ann"_s);
        // A desktop session is not stored even with a device token, so the count stays at zero. A
        // phone needs a token to be stored, a web session does not.
        server.addSession(userId, ClientType::LinuxDesktop, u"token"_s);
        UserSession* phone = server.addSession(userId, ClientType::Android);
        QCOMPARE(storedCount(server), 0);
        const UserSession* web = server.addSession(userId, ClientType::Web);
        QCOMPARE(storedCount(server), 1);
        phone->setClientDeviceToken(u"token"_s);
        QCOMPARE(storedCount(server), 2);
        // Taking the token away removes the stored copy again, so the count follows the token in
        // both directions.
        phone->setClientDeviceToken(QString());
        QCOMPARE(storedCount(server), 1);
        phone->setClientDeviceToken(u"token"_s);
        // Ending a session removes its copy as well. Web and phone were both stored, so one is
        // left.
        delete web;
        QCOMPARE(storedCount(server), 1);

        // Copied before the restart, because the restored session has to be looked up by its id
        // and not through the old pointer.
        const QByteArray id = phone->userSessionId();
        const ClientFixture client(server.get(), phone);
        server.restart();
        QTRY_VERIFY(!client.isConnected());
        QTRY_COMPARE(server->userSessionPool()->userSessionCount(), 1);
        QVERIFY(server->userSessionPool()->findUserSessionByUserSessionId(id));
        // The restored session is still stored, so it would also survive the next restart.
        QCOMPARE(storedCount(server), 1);
    }

    void restoresOnlyLoginsThatStillHold() {
        ServerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 eve = server.engine.addUser(u"eve"_s);
        // The user is suspended and the snapshots are written while no server runs. What becomes
        // of them is thus decided when it starts again.
        server.stop();
        User suspended = server.engine->userEngine()->findUserByUserId(eve);
        suspended.setStatus(UserStatus::Suspended);
        server.engine->userEngine()->updateUser(suspended);
        // Two of these six should come back: the phone unused for an hour and the browser in use
        // just now. A phone after 8 days is too old, as is a browser after one hour. A desktop
        // does not come back at all, nor does the login of a suspended user.
        server.engine->userSessionSnapshotEngine()->syncUserSessionSnapshots({
            snapshotOf("phone"_ba, ann, ClientType::iOS, Hour),
            snapshotOf("old phone"_ba, ann, ClientType::Android, 8 * 24 * Hour),
            snapshotOf("browser"_ba, ann, ClientType::Web, 0),
            snapshotOf("old browser"_ba, ann, ClientType::Web, Hour),
            snapshotOf("desktop"_ba, ann, ClientType::Windows, 0),
            snapshotOf("suspended"_ba, eve, ClientType::Web, 0),
        });

        server.restart();
        const UserSessionPool* pool = server->userSessionPool();
        QTRY_COMPARE(pool->userSessionCount(), 2);
        QVERIFY(pool->findUserSessionByUserSessionId("browser"_ba));
        const UserSession* phone = pool->findUserSessionByUserSessionId("phone"_ba);
        QVERIFY(phone);
        QCOMPARE(phone->userId(), ann);
        QCOMPARE(phone->clientDeviceToken(), u"token"_s);
        QCOMPARE(phone->voIpDeviceToken(), u"VoIP token"_s);
        QCOMPARE(phone->pushNotificationEncryptionKey(), "key"_ba);
        QVERIFY(phone->isClientSignedByProductionCertificate());
        QVERIFY(!phone->userPushNotificationOptions().isPushNotificationsEnabled());
        QCOMPARE(phone->userPushNotificationOptions().presenceStatusesWithPushEnabled(), FlatSet<qint8>{3});
        // The four that were refused are gone from the store too, not just left out of the pool.
        QCOMPARE(storedCount(server), 2);
        // Where the server restarts each night, a lost phone would otherwise never expire.
        QVERIFY(phone->expirer()->lastAccessedByClientUtcMillis() <=
                QDateTime::currentMSecsSinceEpoch() - Hour);
    }

    // Clients choose these texts, so their stored length has to be limited. The 5000 characters
    // here are over the limit.
    void storesNoTokensWithoutEnd() {
        ServerFixture server;
        const qint64 userId = server.engine.addUser(u"ann"_s);
        const QString text(5000, u'x');
        UserSession* phone = server.addSession(userId, ClientType::iOS, u"token"_s);
        phone->setVoIpDeviceToken(text);
        phone->setPushNotificationEncryptionKey(text.toUtf8());
        const UserSessionSnapshotProperties stored = server.engine->userSessionSnapshotEngine()
                                                         ->takeAllUserSessionSnapshots()
                                                         .constFirst()
                                                         .properties();
        QCOMPARE(stored.clientDeviceToken(), u"token"_s);
        // A text that is too long is stored as empty, while the rest of the session is kept.
        QCOMPARE(stored.voIpDeviceToken(), QString());
        QCOMPARE(stored.pushNotificationEncryptionKey(), QByteArray());

        // Without a device token that can be stored, a phone has nothing worth storing, so here
        // the whole session is left out. That holds for a token changed later as well as for one
        // given at the start.
        phone->setClientDeviceToken(text);
        server.addSession(userId, ClientType::Android, text);
        QCOMPARE(storedCount(server), 0);
    }

    // A new password hash removes the stored copy but does not end the running session.
    void forgetsLoginsWithTheirPassword() {
        ServerFixture server;
        const qint64 userId = server.engine.addUser(u"ann"_s);
        const QByteArray id = server.addSession(userId, ClientType::iOS, u"token"_s)->userSessionId();
        QCOMPARE(storedCount(server), 1);
        User user = server.engine->userEngine()->findUserByUserId(userId);
        user.setPasswordHash(u"hash"_s);
        server.engine->userEngine()->updateUser(user);

        // It still works, but nothing that its client does now stores it again.
        UserSession* session = server->userSessionPool()->findUserSessionByUserSessionId(id);
        QVERIFY(session);
        // Setting a token normally stores a phone session, as in the first test. Here it must not,
        // or the old login would come back after a restart.
        session->setVoIpDeviceToken(u"VoIP token"_s);
        QCOMPARE(storedCount(server), 0);
    }

    // A failed write must not stop a session from starting or ending: the pool is right, and each
    // failure leaves one line in the log.
    void sessionsBeginAndEndOnAFullDisk() {
        ServerFixture server({}, EngineFixture::InFile);
        const qint64 userId = server.engine.addUser(u"ann"_s);
        const UserSession* stored = server.addSession(userId, ClientType::iOS, u"token"_s);
        {
            // Lasts until the end of the block, so just the writes inside it fail.
            const FullDiskFixture disk(server.engine, {u"USER_SESSION_SNAPSHOT"_s});
            LogCapture log;
            UserSession* lost = server.addSession(userId, ClientType::iOS, u"token"_s);
            QCOMPARE(log.take().filter(u"std::exception"_s).size(), 1);
            delete stored;
            QCOMPARE(log.take().filter(u"std::exception"_s).size(), 1);
            QCOMPARE(server->userSessionPool()->allUserSessions(), QList{lost});
        }
        // The failed insert added no row and the failed removal took none away, so one is left
        // although its session has ended.
        QCOMPARE(storedCount(server), 1);
    }

    // The first restart happens while snapshots cannot be written, the second when they can again.
    // All three sessions have to be there both times, so a start must not give up stored copies
    // that it cannot write back.
    void startsOnAFullDiskLoseNoSessions() {
        ServerFixture server({}, EngineFixture::InFile);
        const qint64 userId = server.engine.addUser(u"ann"_s);
        for (int i = 0; i < 3; ++i)
            server.addSession(userId, ClientType::iOS, u"token"_s);
        {
            const FullDiskFixture disk(server.engine, {u"USER_SESSION_SNAPSHOT"_s});
            server.restart();
            QCOMPARE(server->userSessionPool()->userSessionCount(), 3);
        }
        server.restart();
        QCOMPARE(server->userSessionPool()->userSessionCount(), 3);
    }

    void forgetsUnusedSessions() {
        // With a timeout of zero seconds a web session counts as unused at once, while the phone
        // is not affected by it.
        ServerFixture server({.webApiSessionTimeoutInSec = 0});
        const qint64 userId = server.engine.addUser(u"ann"_s);
        UserSession* phone = server.addSession(userId, ClientType::iOS, u"token"_s);
        server.addSession(userId, ClientType::Web);
        QCOMPARE(storedCount(server), 2);
        // Expiry comes some time after the session was added, hence the repeated check. It removes
        // the stored copy along with the session, or the next start could bring it back.
        QTRY_COMPARE(server->userSessionPool()->allUserSessions(), QList{phone});
        QCOMPARE(storedCount(server), 1);
    }
};

REGISTER_TEST(UserSessionPreserverTest)
#include "UserSessionPreserverTest.moc"
