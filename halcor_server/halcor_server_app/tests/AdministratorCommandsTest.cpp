/*
 * Runs the administrator commands directly on an engine, without a server process. A command
 * answers with an empty text when it worked and with the reason when it did not, so the checks
 * look at that text first and then at what the engine has stored. The sessions are put into the
 * engine by hand, as no client logs in here.
 */
#include "AdministratorCommands.h"
#include "EngineFixture.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSessionSnapshot.h"
#include "UserSessionSnapshotEngine.h"

using namespace Qt::StringLiterals;

class AdministratorCommandsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void createsAdministrators() {
        const EngineFixture engine;
        const AdministratorCommands commands(engine.get());
        QVERIFY(!commands.hasAdministrator());
        // The start of the reason names the field that was refused. Neither attempt may leave a
        // half-made administrator behind.
        QVERIFY(commands.createAdministrator(u""_s, u"secret"_s).startsWith(u"User name: "_s));
        QVERIFY(commands.createAdministrator(u"admin"_s, QString()).startsWith(u"Password: "_s));
        QVERIFY(!commands.hasAdministrator());
        QCOMPARE(commands.createAdministrator(u"admin"_s, u"secret"_s), QString());
        QVERIFY(commands.hasAdministrator());
        // A taken name is refused, and the first password has to stay: creating is no way around
        // changePassword.
        QVERIFY(!commands.createAdministrator(u"admin"_s, u"other"_s).isEmpty());
        QCOMPARE(engine->userEngine()->findUserByUserName(u"admin"_s).passwordHash(),
                 User::passwordHash(u"secret"_s));
    }

    void newPasswordsEndTheStoredSessionsOfTheirUser() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 bob = engine.addUser(u"bob"_s);
        engine->userSessionSnapshotEngine()->syncUserSessionSnapshots(
            {UserSessionSnapshot("1"_ba, ann, UserSessionSnapshotProperties(), 1000),
             UserSessionSnapshot("2"_ba, bob, UserSessionSnapshotProperties(), 1000)});

        const AdministratorCommands commands(engine.get());
        QVERIFY(!commands.changePassword(u"eve"_s, u"secret"_s).isEmpty());
        QCOMPARE(commands.changePassword(u"ann"_s, u"secret"_s), QString());
        QCOMPARE(engine->userEngine()->findUserByUserId(ann).passwordHash(), User::passwordHash(u"secret"_s));
        // Of the two stored sessions only bob's is left. Changing a password for the unknown eve
        // has removed nothing.
        const auto snapshots = engine->userSessionSnapshotEngine()->takeAllUserSessionSnapshots();
        QCOMPARE(snapshots.size(), 1);
        QCOMPARE(snapshots.first().userId(), bob);
    }
};

REGISTER_TEST(AdministratorCommandsTest)
#include "AdministratorCommandsTest.moc"
