/*
 * Checks the user engine: refused calls, lookups, and above all what the deletion of a user takes
 * along and when it happens. A deletion runs either at once through deleteUserByUserId() or later,
 * after the status has been set to DeletionInProgress; the delayed kind needs a running event
 * loop, which the QTRY macros provide. Results are read from three sides: the events collected by
 * the fixture, the engine's own queries and the storage underneath. Each test has its own engine,
 * so user, room and message ids start at 1 again.
 */
#include "UserEngine.h"
#include "AttachmentDownloadTaskEngine.h"
#include "AttachmentTaskEngineEvents.h"
#include "AttachmentUploadTaskEngine.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "Room.h"
#include "RoomEngine.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "User.h"
#include "UserEngineEvents.h"
#include "UserEngineImpl.h"
#include "UserSessionSnapshot.h"
#include "UserSessionSnapshotEngine.h"
#include "UserSet.h"

#include <QThread>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

class UserEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void refusesWhatDoesNotFit() {
        EngineFixture engine;
        const qint64 userId = engine.addUser(u"ann"_s);
        const User ann = engine->userEngine()->findUserByUserId(userId);
        // Drops the event of the set-up, so that the check at the end sees only what the refused
        // calls cause.
        engine.takeEvents();
        LogCapture log;
        engine->userEngine()->createUser(ann);
        engine->userEngine()->updateUser(userNamed(99, u"nobody"_s));
        engine->userEngine()->deleteUserByUserId(99);
        QCOMPARE(log.take(),
                 QStringList({u"User already exists with userId= 1"_s, u"\"User not found by userId=99.\""_s,
                              u"\"User not found by userId=99.\""_s}));
        // A refused call is logged and otherwise has no effect that listeners could notice.
        QVERIFY(engine.takeEvents().isEmpty());
    }

    void deletionTakesEverythingOfTheUserInOrder() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 cat = engine.addUser(u"cat"_s);
        const qint64 admin = engine.addUser(u"admin"_s, true);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann, cat}, u"Hall"_s);
        // Once ann is deleted, this private room goes as a whole, with ben's message in it. The
        // hall stays, because only ann's membership and messages are removed there.
        const qint64 annAndBen = engine.addRoom(RoomType::Private, {ann, ben});
        const qint64 message = engine.addTextMessage(ann, hall);
        // A comment by somebody else on a message of ann, to show that it outlives its parent.
        const qint64 comment = engine.addTextMessage(cat, hall, message);
        const qint64 attachmentOfAnn = engine.addAttachment(message);
        const qint64 attachmentOfCat = engine.addAttachment(comment);
        const qint64 attachmentOfBen = engine.addAttachment(engine.addTextMessage(ben, annAndBen));
        engine->userSessionSnapshotEngine()->setUserSessionSnapshot(
            UserSessionSnapshot("ann's phone"_ba, ann, UserSessionSnapshotProperties(), 0));
        engine->userSessionSnapshotEngine()->setUserSessionSnapshot(
            UserSessionSnapshot("ben's phone"_ba, ben, UserSessionSnapshotProperties(), 0));
        // The event texts below contain these ids as literals. Users and rooms are numbered
        // separately, hence the second 1 and 2.
        QCOMPARE(QList<qint64>({ann, ben, cat, admin, hall, annAndBen}), QList<qint64>({1, 2, 3, 4, 1, 2}));
        QCOMPARE(QList<qint64>({attachmentOfAnn, attachmentOfCat, attachmentOfBen}),
                 QList<qint64>({1, 2, 3}));
        const AttachmentUploadTask uploadOfAnn(attachmentOfAnn, u"a"_s, AttachmentUploadTaskState::Active);
        const AttachmentUploadTask uploadOfBen(attachmentOfBen, u"b"_s, AttachmentUploadTaskState::Active);
        const AttachmentDownloadTask downloadOfAnn(attachmentOfAnn, u"a"_s,
                                                   AttachmentDownloadTaskState::Active);
        const AttachmentDownloadTask downloadOfBen(attachmentOfBen, u"b"_s,
                                                   AttachmentDownloadTaskState::Active);
        // Each attachment gets a task in both directions. Ben's tasks have to end too, since their
        // attachment disappears with the private room.
        for (const AttachmentUploadTask& task : {uploadOfAnn, uploadOfBen})
            engine->attachmentUploadTaskEngine()->createAttachmentUploadTask(task);
        for (const AttachmentDownloadTask& task : {downloadOfAnn, downloadOfBen})
            engine->attachmentDownloadTaskEngine()->createAttachmentDownloadTask(task);
        engine.takeEvents();

        engine->userEngine()->deleteUserByUserId(ann);

        // The order is part of the contract. Tasks of ann's attachment end first, then the private
        // room is cleared from the inside out: tasks, memberships, room. The membership in the
        // hall follows, and the user comes last. Attachment ids are reported once: ben's with the
        // room, ann's with the user. The last event still reaches ben, whose common room with ann
        // is gone by then, and the admin, who shares no room with ann.
        QCOMPARE(
            engine.takeEvents(),
            QStringList({
                AttachmentUploadTaskDeletedEngineEvent(uploadOfAnn).toString(),
                AttachmentDownloadTaskDeletedEngineEvent(downloadOfAnn).toString(),
                u"RoomPictureDeletedEngineEvent[m_roomId=2]"_s,
                AttachmentUploadTaskDeletedEngineEvent(uploadOfBen).toString(),
                AttachmentDownloadTaskDeletedEngineEvent(downloadOfBen).toString(),
                u"UserToRoomRelationDeletedEngineEvent[m_userId=1, m_roomId=2, m_usersToNotify={1,2}]"_s,
                u"UserToRoomRelationDeletedEngineEvent[m_userId=2, m_roomId=2, m_usersToNotify={1,2}]"_s,
                u"RoomDeletedEngineEvent[m_roomId=2, m_deletedAttachmentIds.size()=1, m_usersToNotify={1,2}]"_s,
                u"UserToRoomRelationDeletedEngineEvent[m_userId=1, m_roomId=1, m_usersToNotify={1,3}]"_s,
                u"UserPictureDeletedEngineEvent[m_userId=1]"_s,
                u"UserDeletedEngineEvent[m_userId=1, m_deletedAttachmentIds.size()=1, m_usersToNotify={1,2,3,4}]"_s,
            }));
        QVERIFY(engine->userEngine()->findUserByUserId(ann).isNull());
        QVERIFY(!engine->roomEngine()->findRoomByRoomId(hall).isNull());
        QVERIFY(engine.storage()->textMessageDao()->findTextMessageByTextMessageId(message).isNull());
        // Cat's comment and its attachment are kept although the message commented on is gone.
        QVERIFY(!engine.storage()->textMessageDao()->findTextMessageByTextMessageId(comment).isNull());
        QVERIFY(!engine.storage()->attachmentDao()->findAttachmentByAttachmentId(attachmentOfCat).isNull());
        const QList<UserSessionSnapshot> snapshots =
            engine->userSessionSnapshotEngine()->takeAllUserSessionSnapshots();
        // The session of ann ended with the user, and ben's is untouched.
        QCOMPARE(snapshots.size(), 1);
        QCOMPARE(snapshots.first().userSessionId(), "ben's phone"_ba);
    }

    void deletionInProgressEndsASecondLater() {
        EngineFixture engine;
        const qint64 gone = engine.addUser(u"gone"_s);
        const qint64 spared = engine.addUser(u"spared"_s);
        for (const qint64 userId : {gone, spared})
            setStatus(engine.get(), userId, UserStatus::DeletionInProgress);
        // Runs what is already pending. The user must survive this, as the deletion is meant to
        // wait.
        QCoreApplication::processEvents();
        QVERIFY(!engine->userEngine()->findUserByUserId(gone).isNull());
        // A change of status before the time is up calls the deletion off.
        setStatus(engine.get(), spared, UserStatus::Suspended);

        QTRY_VERIFY(engine->userEngine()->findUserByUserId(gone).isNull());
        // Both users were marked at nearly the same time. The extra wait gives a deletion of the
        // second one the chance to show up, which a check right after the first could miss.
        QTest::qWait(50);
        QVERIFY(!engine->userEngine()->findUserByUserId(spared).isNull());
    }

    // Deletions that are due together must not run in one go, or the event loop would be blocked
    // for the sum of them.
    void othersGetTheirTurnBetweenDeletions() {
        EngineFixture engine;
        for (const QString& name : {u"ann"_s, u"ben"_s, u"cat"_s})
            setStatus(engine.get(), engine.addUser(name), UserStatus::DeletionInProgress);
        QStringList order;
        connect(engine.get(), &Engine::engineEvent, this, [&order, &engine](const EngineEvent& event) {
            if (!event.as<UserDeletedEngineEvent>())
                return;
            order.append(u"deletion"_s);
            // Queues a turn behind the current deletion. If all three deletions ran in one pass,
            // the order would be three deletions followed by three turns.
            QTimer::singleShot(0ms, engine.get(), [&order] { order.append(u"turn"_s); });
        });
        // Sleeping does not run the event loop, so nothing is deleted yet and the three deletions
        // pile up.
        QThread::sleep(2); // all of them are due
        QTRY_COMPARE(order, QStringList({u"deletion"_s, u"turn"_s, u"deletion"_s, u"turn"_s, u"deletion"_s,
                                         u"turn"_s}));
    }

    void whoWroteMuchIsDeletedAfterTheirNewestMessages() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 bot = engine.addUser(u"bot"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann, bot});
        const qint64 oldest = engine.addTextMessage(bot, room);
        // With the oldest and the newest message the bot has 602, which is enough to split the
        // deletion into several steps.
        for (int i = 0; i < 600; ++i)
            engine.addTextMessage(bot, room);
        const qint64 newest = engine.addTextMessage(bot, room);
        for (const qint64 textMessageId : {oldest, newest})
            engine.addAttachment(textMessageId);
        // Written by ann on the newest message, so it has to remain when the messages of the bot
        // are gone.
        const qint64 comment = engine.addTextMessage(ann, room, newest);
        // Asks the storage itself, which shows the state between two steps.
        const auto storedIds = [&] { return engine.storage()->textMessageDao()->selectAllTextMessageIds(); };

        setStatus(engine.get(), bot, UserStatus::DeletionInProgress);
        // Stops between two steps: the newest messages are gone, while the oldest one and the user
        // are still there. The user has to stay until the end, because the remaining messages
        // belong to it.
        QTRY_VERIFY(!storedIds().contains(newest));
        QVERIFY(storedIds().contains(oldest));
        QVERIFY(!engine->userEngine()->findUserByUserId(bot).isNull());
        QTRY_VERIFY(engine->userEngine()->findUserByUserId(bot).isNull());
        QCOMPARE(storedIds(), FlatSet<qint64>({comment}));
        const auto deletedEvent = [](const QString& attachmentCount, const QString& usersToNotify) {
            return u"UserDeletedEngineEvent[m_userId=2, m_deletedAttachmentIds.size()=%1, m_usersToNotify={%2}]"_s
                .arg(attachmentCount, usersToNotify);
        };
        // One event for each of three steps. The first reports the attachment of the newest
        // message, the second step meets none, and the last reports that of the oldest. Only the
        // last one names users to notify, as the user is not gone before that.
        QCOMPARE(engine.takeEvents().filter(u"UserDeleted"_s),
                 QStringList({deletedEvent(u"1"_s, QString()), deletedEvent(u"0"_s, QString()),
                              deletedEvent(u"1"_s, u"1,2"_s)}));
    }

    void deletionGoesOnAfterARestart() {
        EngineFixture engine;
        // Goes straight into the storage, past the running engine, which is how a user marked in
        // an earlier run would be found.
        engine.storage()->userDao()->insertOrReplaceUser(User(
            1, u"gone"_s, QString(), UserStatus::DeletionInProgress, false, UserProperties(), 1000, 1000));
        // A second user engine on the same storage plays the next start. Nobody sets a status on
        // it, so it has to pick up the unfinished deletion from the stored user.
        const engine_impl::UserEngineImpl nextRun(engine.storage(), engine.get());
        QTRY_VERIFY(nextRun.findUserByUserId(1).isNull());
    }

    void findsUsers() {
        EngineFixture engine;
        UserProperties properties;
        // The stray space and the capitals are deliberate: the lookup below differs in both and
        // must still match.
        properties.setEmailAddresses({u" Ann@Example.org"_s, u"second@example.org"_s});
        engine->userEngine()->createUser(
            User(7, u"Ann"_s, QString(), UserStatus::Active, false, properties, 1000, 1000));
        UserEngine* users = engine->userEngine();
        QCOMPARE(users->findUserByEmailAddress(u"ann@example.ORG "_s).userId(), 7);
        // Only the first address of a user can be searched for.
        QVERIFY(users->findUserByEmailAddress(u"second@example.org"_s).isNull());
        QCOMPARE(users->findUserByUserName(u"Ann"_s).userId(), 7);
        // User names, unlike email addresses, are compared with their case.
        QVERIFY(users->findUserByUserName(u"ann"_s).isNull());
        // Ids without a user are skipped.
        QCOMPARE(users->usersByUserIds({5, 7, 9}).userIds(), FlatSet<qint64>({7}));

        User namesake = userNamed(8, u"Namesake"_s);
        namesake.setProperties(properties);
        users->createUser(namesake);
        // Two users may share an address. The earlier one is found while it exists, and its
        // deletion must uncover the other instead of removing the address from the lookup.
        QCOMPARE(users->findUserByEmailAddress(u"ann@example.org"_s).userId(), 7);
        users->deleteUserByUserId(7);
        QCOMPARE(users->findUserByEmailAddress(u"ann@example.org"_s).userId(), 8);
    }

private:
    // Builds a user without storing it, so it can also stand for one that the engine does not
    // know.
    static User userNamed(qint64 userId, const QString& userName) {
        return User(userId, userName, QString(), UserStatus::Active, false, UserProperties(), 1000, 1000);
    }

    static void setStatus(Engine* engine, qint64 userId, const UserStatus& status) {
        // This is a copy; the new status takes effect with updateUser(). The user has to exist.
        User user = engine->userEngine()->findUserByUserId(userId);
        user.setStatus(status);
        engine->userEngine()->updateUser(user);
    }
};

REGISTER_TEST(UserEngineTest)
#include "UserEngineTest.moc"
