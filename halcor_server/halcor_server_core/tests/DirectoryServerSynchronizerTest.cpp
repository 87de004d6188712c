/*
 * Runs a directory server process next to a Halcor server and checks which users are copied,
 * suspended or left as they are. Organisation holds both sides: its synchronize() sets off a run
 * by changing the settings and waits until the synchronizer's session and copier are gone. The
 * later tests need no directory and give the copier or the synchronizer utility entries made by
 * hand, or let the server connect to a port that doesn't answer.
 */
#include "DirectoryServerSynchronizer.h"
#include "ArgList.h"
#include "DirectoryServerProcess.h"
#include "DirectoryServerSession.h"
#include "DirectoryServerSettings.h"
#include "DirectoryServerUserCopier.h"
#include "DirectoryServerUserSynchronizerUtil.h"
#include "LogCapture.h"
#include "ServerFixture.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"
#include "UserSet.h"

#include <QTcpServer>
#include <QTest>

#include <limits>

using namespace Qt::StringLiterals;
using namespace halcor_server_core_impl;

namespace {

// A server that is used with a directory.
struct Organisation {
    // Members are destroyed in reverse order, so the directory outlives the server that connects
    // to it.
    DirectoryServerProcess directory;
    ServerFixture server;
    LogCapture log;

    // Has the server read the directory once.
    void synchronize(const DirectoryServerSettings& settings = {}) const {
        ServerPropertyEngine* engine = server.engine->serverPropertyEngine();
        // The defaults come first so that the second call is a change even if the settings are
        // those of the last run, as in suspendsThoseWhoLeave().
        engine->setDirectoryServerOptions(DirectoryServerOptions::defaultValue());
        engine->setDirectoryServerOptions(settings.optionsFor(directory.port()));
        waitForEnd();
    }

    void waitForEnd() const {
        auto* synchronizer = server->findChild<DirectoryServerSynchronizer*>();
        // Makes sure that a run is under way. Otherwise the wait below would succeed at once,
        // before anything was read.
        QVERIFY(synchronizer->findChild<DirectoryServerSession*>());
        QTRY_VERIFY(!synchronizer->findChild<DirectoryServerSession*>() &&
                    !synchronizer->findChild<DirectoryServerUserCopier*>());
    }

    User user(const QString& userName) const {
        return server.engine->userEngine()->findUserByUserName(userName);
    }

    // "ann bob*", where the star marks the suspended.
    QString userNames() const {
        QStringList names;
        for (const User& user : server.engine->userEngine()->allUsers())
            names.append(user.userName() + (user.status() == UserStatus::Suspended ? u"*"_s : QString()));
        // Sorted, so that the comparisons don't depend on the order in which the engine lists
        // users.
        names.sort();
        return names.join(u' ');
    }
};

// The users after a full run, the same whether or not a test has added an admin of its own before.
const QString everybody = u"admin ann bob twin"_s;

} // namespace

class DirectoryServerSynchronizerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void copiesUsers() {
        Organisation organisation;
        organisation.server.engine.addUser(u"admin"_s, true);
        const QString passwordHash = organisation.user(u"admin"_s).passwordHash();
        organisation.synchronize();
        QCOMPARE(organisation.userNames(), everybody);

        const User ann = organisation.user(u"ann"_s);
        QCOMPARE(ann.properties().firstName(), u"Ann"_s);
        QCOMPARE(ann.properties().lastName(), u"Miller"_s);
        QCOMPARE(ann.properties().phoneNumbers(), QStringList({u"11"_s, u"12"_s}));
        QCOMPARE(ann.properties().emailAddress(), u"ann@example.org"_s);
        QVERIFY(ann.properties().isUserFromDirectoryServer());
        // The expected bytes are written as two literals because the A of "Ann" is a hexadecimal
        // digit and would be read as part of the escape before it.
        QCOMPARE(organisation.server.engine->userPictureEngine()
                     ->findUserPictureByUserId(ann.userId())
                     .imageData(),
                 QByteArray("\xff\xd8\xff\xe0"
                            "Ann"));

        // This account was there before the run. An entry of the same name must not take it over:
        // password, rights and local origin stay.
        const User admin = organisation.user(u"admin"_s);
        QCOMPARE(admin.passwordHash(), passwordHash);
        QVERIFY(admin.isAdmin() && !admin.properties().isUserFromDirectoryServer());

        const QString log = organisation.log.take().join(u'\n');
        QVERIFY(log.contains(u"Found duplicate userName"_s));
        QVERIFY(log.contains(u"unsupported Halcor user name"_s));
        QVERIFY(log.contains(u"Unhandled LDAPMessage"_s)); // a reference to another server

        // Nobody hears of a run that changes nothing.
        auto* synchronizer = organisation.server->findChild<DirectoryServerSynchronizer*>();
        auto* timer = synchronizer->findChild<GreenTimer*>();
        QVERIFY(timer->isActive());
        // Drops the events of the first run, so that those compared below come from the second.
        organisation.server.engine.takeEvents();
        // Sets off the next run by hand instead of waiting for the interval.
        Q_EMIT timer->timeout();
        organisation.waitForEnd();
        QCOMPARE(organisation.server.engine.takeEvents(), QStringList());
    }

    void suspendsThoseWhoLeave() {
        const Organisation organisation;
        organisation.synchronize();
        QCOMPARE(organisation.userNames(), everybody);

        LdapClient client(nullptr);
        organisation.directory.bind(&client, u"cn=root"_s, u"root"_s);
        const QString bob = DirectoryServerProcess::dn(u"uid=bob,ou=people"_s);
        const LdapOperationResult* removal = client.remove(bob);
        // The run may start only when the directory has confirmed the removal, or it could still
        // find bob.
        QTRY_COMPARE(removal->state(), LdapOperationResult::Done);
        organisation.synchronize();
        QCOMPARE(organisation.userNames(), u"admin ann bob* twin"_s);
        // Whoever is suspended for leaving also loses the mark of a directory user.
        QVERIFY(!organisation.user(u"bob"_s).properties().isUserFromDirectoryServer());

        const LdapOperationResult* addition = client.add(
            bob, {{u"objectClass"_s, {u"inetOrgPerson"_s}}, {u"cn"_s, {u"Bob"_s}}, {u"sn"_s, {u"New"_s}}});
        QTRY_COMPARE(addition->state(), LdapOperationResult::Done);
        organisation.synchronize();
        // Bob's entry is back and his new last name is copied, but he stays suspended and
        // unmarked: a return to the directory doesn't undo the suspension.
        QCOMPARE(organisation.userNames(), u"admin ann bob* twin"_s);
        QCOMPARE(organisation.user(u"bob"_s).properties().lastName(), u"New"_s);
        QVERIFY(!organisation.user(u"bob"_s).properties().isUserFromDirectoryServer());
    }

    void suspendsNobodyByMistake() {
        Organisation organisation;
        organisation.synchronize();
        LdapClient client(nullptr);
        organisation.directory.bind(&client, u"cn=root"_s, u"root"_s);
        // The new last name shows later whether a run has copied anything: "Miller" stands until
        // the first run that gets entries it can use.
        const LdapOperationResult* change =
            client.modify(DirectoryServerProcess::dn(u"uid=Ann,ou=people"_s),
                          {{LdapModifyOption::Replace, {u"sn"_s, {u"Smith"_s}}}});
        QTRY_COMPARE(change->state(), LdapOperationResult::Done);

        const auto logOf = [&organisation](const DirectoryServerSettings& settings) {
            // Empties the log first, so that the result holds the lines of this one run.
            organisation.log.take();
            organisation.synchronize(settings);
            return organisation.log.take().join(u'\n');
        };
        QVERIFY(logOf({.baseDn = u"dc=typing,dc=error"_s}).contains(u"NoSuchObject"_s));
        QCOMPARE(organisation.userNames(), everybody);
        // The directory answers here, but no entry has the attribute for the name. A result
        // without a usable user must not count as everybody having left.
        logOf({.userNameAttribute = u"typingError"_s});
        QCOMPARE(organisation.userNames(), everybody);
        QVERIFY(logOf({.adminPassword = u"wrong"_s}).contains(u"binding failure"_s));
        QCOMPARE(organisation.userNames(), everybody);
        QCOMPARE(organisation.user(u"ann"_s).properties().lastName(), u"Miller"_s);

        // Who comes before the limit is still copied.
        QVERIFY(logOf({.adminName = u"cn=limited"_s, .adminPassword = u"limited"_s})
                    .contains(u"SizeLimitExceeded"_s));
        // The list was cut short, so a user missing from it need not have left. Ann's new name
        // arrives, and nobody is suspended.
        QCOMPARE(organisation.userNames(), everybody);
        QCOMPARE(organisation.user(u"ann"_s).properties().lastName(), u"Smith"_s);

        organisation.directory.stop();
        organisation.synchronize();
        QCOMPARE(organisation.userNames(), everybody);
        organisation.directory.start();
        // After a failed run the timer must still be able to start another. waitForEnd() would
        // fail here if no session had begun.
        Q_EMIT organisation.server->findChild<DirectoryServerSynchronizer*>()
            ->findChild<GreenTimer*>()
            ->timeout();
        organisation.waitForEnd();
        QCOMPARE(organisation.userNames(), everybody);
    }

    void suspendsOnlyThoseWhoHaveLeft() {
        EngineFixture engine;
        const LogCapture log;
        UserProperties properties;
        properties.setUserFromDirectoryServer(true);
        const auto addUser = [&](const QString& userName, qint64 createdUtcMillis,
                                 const UserStatus& status = UserStatus::Active) {
            const qint64 userId = engine->userEngine()->nextUserId();
            engine->userEngine()->createUser(User(userId, userName, QString(), status, false, properties,
                                                  createdUtcMillis, createdUtcMillis));
            return userId;
        };
        // The three differ in one thing each. The copier below gets the time 2000: a user created
        // at 1999 and missing from the entries is suspended, one created at 2000 is not, as the
        // directory may have been read before. The third is old enough but already being deleted,
        // a status that must not be overwritten.
        const qint64 goneId = addUser(u"gone"_s, 1999);
        const qint64 newcomerId = addUser(u"newcomer"_s, 2000);
        const qint64 deletedId = addUser(u"deleted"_s, 1999, UserStatus::DeletionInProgress);

        // Taken from the options, so that the entry below names its user by the attribute that the
        // copier reads.
        const QString nameAttribute =
            engine->serverPropertyEngine()->directoryServerOptions().attrNameForUserAuth();
        // The pointer turns null when the copier is destroyed, which marks the end of its work.
        const QPointer copier(new DirectoryServerUserCopier(
            engine.get(), {{u"uid=ann"_s, {{nameAttribute, {u"ann"_s}}}}}, true, 2000, engine.get()));
        QTRY_VERIFY(!copier);
        QCOMPARE(engine->userEngine()->findUserByUserId(goneId).status(), UserStatus::Suspended);
        QCOMPARE(engine->userEngine()->findUserByUserId(newcomerId).status(), UserStatus::Active);
        QCOMPARE(engine->userEngine()->findUserByUserId(deletedId).status(), UserStatus::DeletionInProgress);
    }

    void waitsAsLongAsItCan() {
        const ServerFixture server;
        // Accepts connections but sends nothing, so a run can't complete.
        QTcpServer silentDirectory;
        QVERIFY(silentDirectory.listen(QHostAddress::LocalHost));
        // The longest interval there is must not overflow into a short or negative one, which
        // would start one run after another.
        server.engine->serverPropertyEngine()->setDirectoryServerOptions(DirectoryServerOptions(
            true, HostPort(u"127.0.0.1"_s, silentDirectory.serverPort()), false, {}, {}, {}, u"uid"_s, true,
            std::numeric_limits<qint64>::max(), DirectoryFieldMapping::defaultValue()));
        QTest::qWait(500);
        int runCount = 0;
        // Each run shows as one waiting connection, and the null pointer after the last one ends
        // the loop.
        for (; silentDirectory.nextPendingConnection(); ++runCount) {
        }
        QVERIFY(runCount == 1 || runCount == 2); // for the new settings, and perhaps for the server's start
    }

    void copiesNoPictureThatNobodyCouldFetch() {
        const EngineFixture engine;
        const LogCapture log;
        const DirectoryServerOptions options = DirectoryServerSettings().optionsFor(1);
        const auto copiedSize = [&](qsizetype size) {
            // Both calls below are for the same user, so the second also shows that a picture that
            // is too large doesn't leave the earlier one in place.
            DirectoryServerUserSynchronizerUtil(engine.get(), options, u"ann"_s, QString(),
                                                {{u"jpegPhoto"_s, {QByteArray(size, 'x')}}})
                .sync();
            const qint64 userId = engine->userEngine()->findUserByUserName(u"ann"_s).userId();
            return engine->userPictureEngine()->findUserPictureByUserId(userId).imageData().size();
        };
        // 8,380,000 bytes is the largest size that is copied. One byte more gives no picture at
        // all.
        QCOMPARE(copiedSize(8'380'000), 8'380'000);
        QCOMPARE(copiedSize(8'380'001), 0);
    }

    void readsDates_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QDate>("date");
        QTest::newRow("ISO 8601") << u"1980-01-15"_s << QDate(1980, 1, 15);
        QTest::newRow("RFC 2822") << u"15 Jan 1980"_s << QDate(1980, 1, 15);
        // Year, month and day without separators, then the time 00:00:00 and Z for UTC. Just
        // 1980-01-15 is kept.
        QTest::newRow("directory's own") << u"19800115000000Z"_s << QDate(1980, 1, 15);
        // A text that can't be read gives a null date, as an empty one does, and sync() must
        // succeed all the same.
        QTest::newRow("unreadable") << u"in May"_s << QDate();
        QTest::newRow("none") << QString() << QDate();
    }
    void readsDates() {
        QFETCH(QString, text);
        QFETCH(QDate, date);
        const EngineFixture engine;
        const LogCapture log;
        // A mapping of a single field, written as the key of the user's property followed by the
        // name of the directory's attribute.
        ArgList mapping;
        mapping.appendInt16(UserPropertyKey::DateOfBirth);
        mapping.appendString(u"born"_s);
        const DirectoryServerOptions options(true, HostPort(), false, {}, {}, {}, u"uid"_s, true, 0,
                                             DirectoryFieldMapping::fromByteArray(mapping.data()));
        // The entry says "Born" where the mapping says "born": the case of attribute names must
        // not matter.
        QVERIFY(DirectoryServerUserSynchronizerUtil(engine.get(), options, u"ann"_s, QString(),
                                                    {{u"Born"_s, {text}}})
                    .sync());
        QCOMPARE(engine->userEngine()->findUserByUserName(u"ann"_s).properties().dateOfBirth(), date);
    }
};

REGISTER_TEST(DirectoryServerSynchronizerTest)
#include "DirectoryServerSynchronizerTest.moc"
