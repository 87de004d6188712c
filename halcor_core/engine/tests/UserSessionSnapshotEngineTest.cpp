/*
 * Checks how the engine keeps snapshots of user sessions: which it accepts, when it replaces or
 * drops one, and that a sync writes only differences. syncUserSessionSnapshots() replaces the
 * whole stock, setUserSessionSnapshot() changes a single entry, and takeAllUserSessionSnapshots()
 * hands everything out and leaves the engine empty.
 */
#include "UserSessionSnapshotEngine.h"
#include "DataLayerException.h"
#include "EngineFixture.h"
#include "FullDiskFixture.h"
#include "TestRegistry.h"
#include "UserSessionSnapshot.h"

using namespace Qt::StringLiterals;

class UserSessionSnapshotEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsOnlySessionsOfExistingUsers() {
        EngineFixture engine;
        engine.addUser(u"ann"_s);
        engine.takeEvents();
        UserSessionSnapshotEngine* sessions = engine->userSessionSnapshotEngine();

        // User 99 does not exist, so "b" is dropped without harm to "a".
        sessions->syncUserSessionSnapshots({session("a", 1), session("b", 99)});
        sessions->setUserSessionSnapshot(session("c", 1));
        sessions->setUserSessionSnapshot(session("c", 1)); // replaces
        QCOMPARE(takeIds(sessions), QList<QByteArray>({"a", "c"}));
        // The call before has already emptied the engine.
        QCOMPARE(takeIds(sessions), QList<QByteArray>());

        sessions->setUserSessionSnapshot(session("a", 1));
        // A snapshot for an unknown user is not just ignored: it also removes the one stored under
        // the same id. Otherwise the session would go on under its former user.
        sessions->setUserSessionSnapshot(session("a", 99));
        QCOMPARE(takeIds(sessions), QList<QByteArray>());
        QVERIFY(engine.takeEvents().isEmpty());
    }

    // Thousands of phones are compared each minute, and most of them sleep.
    void writesOnlyWhatDiffers() {
        EngineFixture engine(EngineFixture::InFile);
        const qint64 ann = engine.addUser(u"ann"_s);
        UserSessionSnapshotEngine* sessions = engine->userSessionSnapshotEngine();
        const auto phone = [ann](const QByteArray& id, qint64 lastUsed) {
            // The properties are the same for all phones, so two versions of a phone differ in the
            // time of last use alone. That must be enough to count as a change.
            const UserSessionSnapshotProperties properties(ClientType::iOS, u"token"_s, {}, "key"_ba, true,
                                                           UserPushNotificationOptions(false, {3}));
            return UserSessionSnapshot(id, ann, properties, lastUsed);
        };
        const auto stored = [sessions] {
            QList<UserSessionSnapshot> snapshots = sessions->allUserSessionSnapshots();
            // The order of the engine's list is not relied on. The lists below are written in the
            // order of their ids to match this.
            std::ranges::sort(snapshots, {}, &UserSessionSnapshot::userSessionId);
            return snapshots;
        };
        const QList<UserSessionSnapshot> asleep{phone("a", 1), phone("b", 1), phone("c", 1), phone("d", 1)};
        // Covers the kinds of difference in one step: "a" and "d" are unchanged, "b" was used, "c"
        // is gone and "e" is new.
        const QList<UserSessionSnapshot> oneUsedOneGone{phone("a", 1), phone("b", 2), phone("d", 1),
                                                        phone("e", 2)};
        const QList<UserSessionSnapshot> allUsed{phone("a", 3), phone("b", 3), phone("d", 3)};
        sessions->syncUserSessionSnapshots(asleep);
        {
            const FullDiskFixture disk(engine, {u"USER_SESSION_SNAPSHOT"_s});
            // Passes because nothing differs and so nothing is written. The next call has changes
            // to store and fails, which proves that the simulated full disk does stop writes to
            // this table.
            sessions->syncUserSessionSnapshots(asleep);
            QVERIFY_THROWS_EXCEPTION(DataLayerException, sessions->syncUserSessionSnapshots(oneUsedOneGone));
        }
        // With the disk usable again, syncing has to work in spite of the failed attempt. The
        // empty list at the end removes all that is left.
        for (const auto& snapshots : {asleep, oneUsedOneGone, allUsed, {}}) {
            sessions->syncUserSessionSnapshots(snapshots);
            QCOMPARE(stored(), snapshots);
        }
    }

private:
    static UserSessionSnapshot session(const QByteArray& id, qint64 userId) {
        return UserSessionSnapshot(id, userId, UserSessionSnapshotProperties(), 0);
    }

    // Empties the engine as a side effect, so what follows a call starts without snapshots.
    static QList<QByteArray> takeIds(UserSessionSnapshotEngine* sessions) {
        QList<QByteArray> ids;
        for (const UserSessionSnapshot& snapshot : sessions->takeAllUserSessionSnapshots())
            ids << snapshot.userSessionId();
        std::sort(ids.begin(), ids.end());
        return ids;
    }
};

REGISTER_TEST(UserSessionSnapshotEngineTest)
#include "UserSessionSnapshotEngineTest.moc"
