#include "UserSessionSnapshotEngine.h"
#include "EngineFixture.h"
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

        sessions->syncUserSessionSnapshots({session("a", 1), session("b", 99)});
        sessions->setUserSessionSnapshot(session("c", 1));
        sessions->setUserSessionSnapshot(session("c", 1)); // replaces
        QCOMPARE(takeIds(sessions), QList<QByteArray>({"a", "c"}));
        QCOMPARE(takeIds(sessions), QList<QByteArray>());

        sessions->setUserSessionSnapshot(session("a", 1));
        sessions->setUserSessionSnapshot(session("a", 99));
        QCOMPARE(takeIds(sessions), QList<QByteArray>());
        QVERIFY(engine.takeEvents().isEmpty());
    }

private:
    static UserSessionSnapshot session(const QByteArray& id, qint64 userId) {
        return UserSessionSnapshot(id, userId, UserSessionSnapshotProperties(), 0);
    }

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
