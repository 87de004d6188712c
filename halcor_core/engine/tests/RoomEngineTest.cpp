/*
 * Checks how rooms are created, cleared and deleted, including work that is split into turns run
 * by the event loop. Each test builds its own fixture, acts through the engine and compares the
 * announced events with what the storage still holds. Taking the events also empties their list,
 * so extra calls between steps keep the events of one step apart from those of the next. A
 * clearing starts within the call and goes on while the QTRY macros run the event loop. After a
 * failed write the engine waits a minute, which passAMinute cuts short.
 */
#include "RoomEngine.h"
#include "DiscussionChart.h"
#include "EngineFixture.h"
#include "FullDiskFixture.h"
#include "LogCapture.h"
#include "RoomEngineImpl.h"
#include "RoomSet.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "TextMessageEngine.h"
#include "TimeRange.h"
#include "UserEngine.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"

#include <QAbstractEventDispatcher>
#include <QDateTime>
#include <QTimerEvent>

using namespace Qt::StringLiterals;

namespace {

// Fires the timers that wait for a minute.
void passAMinute() {
    // QTimer::singleShot makes its helper objects children of the dispatcher, which is why the
    // timers are looked for there.
    auto* dispatcher = QAbstractEventDispatcher::instance();
    for (QObject* receiver : dispatcher->children()) {
        for (const QAbstractEventDispatcher::TimerInfo& timer : dispatcher->registeredTimers(receiver)) {
            QTimerEvent event(timer.timerId);
            // Timers of other lengths are left alone. Sending the event directly runs the handler
            // at once, without a real minute passing.
            if (timer.interval == 60'000)
                QCoreApplication::sendEvent(receiver, &event);
        }
    }
}

} // namespace

class RoomEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void createsARoomOnlyWithFittingMembers() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 taken = engine.addRoom(RoomType::Public, {ann});
        engine.takeEvents();
        // Returns the log of one attempt. Joining the lines makes a comparison fail on an
        // additional message too, and a room that was accepted would not give the expected text.
        const auto refusal = [&engine](const Room& room, const QList<UserToRoomRelation>& relations) {
            LogCapture log;
            engine->roomEngine()->createRoom(room, UserToRoomRelationSet(relations));
            return log.take().join(u'\n');
        };
        const auto room = [](qint64 id) {
            return Room(id, RoomType::Public, u"r"_s, RoomProperties(), 1, 1);
        };
        const auto member = [](qint64 userId, qint64 roomId) {
            return UserToRoomRelation(userId, roomId, UserToRoomRelationProperties());
        };

        QVERIFY(refusal(Room(), {member(ann, 5)}).startsWith(u"Wrong room argument:"_s));
        QCOMPARE(refusal(room(5), {}), u"Wrong userToRoomRelations argument: is empty"_s);
        QCOMPARE(refusal(room(taken), {member(ann, taken)}), u"Room already exists with roomId= 1"_s);
        // One unknown member spoils the whole room, although ann exists.
        QCOMPARE(refusal(room(5), {member(ann, 5), member(99, 5)}),
                 u"Wrong UserToRoomRelation: user not found by userId: 99"_s);
        QCOMPARE(refusal(room(5), {member(ann, 6)}),
                 u"Wrong UserToRoomRelation: userToRoomRelation.roomId() != room.roomId()"_s);
        // After all refusals neither a room nor a relation may be left half stored, and no event
        // may have been sent.
        QCOMPARE(engine->roomEngine()->allRooms().roomIds(), FlatSet<qint64>({taken}));
        QCOMPARE(engine->userToRoomRelationEngine()->allUserToRoomRelations().roomIds(),
                 FlatSet<qint64>({taken}));
        QVERIFY(engine.takeEvents().isEmpty());
    }

    void onePrivateRoomForAPair() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        // A public room with the same two members must not be taken for their private room.
        engine.addRoom(RoomType::Public, {ann, ben});
        engine.takeEvents();
        RoomEngine* rooms = engine->roomEngine();
        QVERIFY(rooms->findPrivateRoomByUserIds(ann, ben).isNull());

        rooms->createPrivateRoom(ann, ben);
        LogCapture log;
        // The order of the pair does not matter: ben with ann is the same room as ann with ben.
        rooms->createPrivateRoom(ben, ann);
        rooms->createPrivateRoom(ann, 99);
        QCOMPARE(log.take(),
                 QStringList({u"Private room already exists"_s, u"User not found by user-id= 99"_s}));

        // The public room has id 1, so the private one gets 2. The two refused calls add no event
        // and the two memberships are not announced separately.
        QCOMPARE(engine.takeEvents(), QStringList(u"RoomCreatedEngineEvent[m_roomId=2]"_s));
        QCOMPARE(rooms->findPrivateRoomByUserIds(ben, ann).roomId(), 2);
        // The same user given twice finds nothing, although ann is in a private room.
        QVERIFY(rooms->findPrivateRoomByUserIds(ann, ann).isNull());
        QCOMPARE(rooms->roomIdsByUserIdAndRoomType(ann, RoomType::Private), FlatSet<qint64>({2}));
        QVERIFY(rooms->isUserInRoom(ann, 2));
        QVERIFY(!rooms->isUserInRoom(99, 2));
    }

    void clearingTakesMessagesOfTheTimeWithAllTheirComments() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        const qint64 first = engine.addTextMessage(ann, room, 0, 1000);
        const qint64 second = engine.addTextMessage(ann, room, 0, 2000);
        // Created at 9000, far outside the range cleared below, but it goes together with the
        // message it comments on.
        const qint64 commentOnFirst = engine.addTextMessage(ann, room, first, 9000);
        engine.addAttachment(commentOnFirst);
        engine.addAttachment(second);
        engine.addTextMessage(ann, room, 0, 1000); // while the clock was wrong
        engine.takeEvents();

        // Neither range contains the time of a message, so nothing is announced.
        engine->roomEngine()->clearChatHistory(room, TimeRange(3000, 4000));
        engine->roomEngine()->clearChatHistory(room, TimeRange(1500, 1600));
        QVERIFY(engine.takeEvents().isEmpty());

        // The end of the range is exclusive: the message at exactly 2000 stays and so does its
        // attachment. The one attachment counted is that of the comment. The last message has a
        // higher id than the one that stays, yet it goes, because the time decides and not the id.
        engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000));
        QCOMPARE(
            engine.takeEvents(),
            QStringList(
                u"ChatHistoryClearedEngineEvent[m_roomId=1, m_deletedAttachmentIds.size()=1, m_usersToNotify={1}]"_s));
        const DiscussionChart chart = engine.storage()->textMessageDao()->discussionChartByRoomId(room);
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap().keys(), QList<qint64>({second}));
    }

    void clearingFindsCommentsWhereverTheyHang() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        const qint64 elsewhere = engine.addTextMessage(ann, engine.addRoom(RoomType::Public, {ann}));
        const qint64 first = engine.addTextMessage(ann, room, 0, 1000);
        const qint64 comment = engine.addTextMessage(ann, room, first, 9000);
        // A comment on a comment, so clearing has to follow more than one level to find this
        // attachment.
        engine.addAttachment(engine.addTextMessage(ann, room, comment, 9000));

        constexpr qint64 neverStored = 99;
        // The message elsewhere has id 1, the three after it have 2, 3 and 4, so the first one
        // stored in the loop is 5 and names 5 as its parent.
        const qint64 next = elsewhere + 4; // becomes its own parent
        // Three kinds of parent from which no top-level message of this room is reached: a circle,
        // an id that was not stored, and a message in another room. Each gets one comment at 1000
        // and one at 2000.
        for (const qint64 parent : {next, neverStored, elsewhere}) {
            engine.addTextMessage(ann, room, parent, 1000);
            engine.addTextMessage(ann, room, parent, 2000);
        }
        const auto clear = [&](qint64 until) {
            // Drops the events of earlier steps, so the result tells of this clearing alone.
            engine.takeEvents();
            engine->roomEngine()->clearChatHistory(room, TimeRange(0, until));
            return engine.takeEvents().join(u'|');
        };
        const auto createdUtcMillis = [&] {
            return engine.storage()
                ->textMessageDao()
                ->discussionChartByRoomId(room)
                .textMessageIdToCreatedUtcMillisMap()
                .values();
        };
        QVERIFY(clear(2000).contains(u"m_deletedAttachmentIds.size()=1"_s));
        // The messages at 1000 are gone and the three at 2000 are left. Without a top-level
        // message above them they are judged by their own time, even the one whose parent, message
        // 5, was just cleared.
        QCOMPARE(createdUtcMillis(), QList<qint64>({2000, 2000, 2000}));
        // No top-level message is left.
        QVERIFY(!clear(3000).isEmpty());
        QCOMPARE(createdUtcMillis(), QList<qint64>());
    }

    void clearsALargeRoomInTurnsTheNewestFirst() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        const qint64 oldest = engine.addTextMessage(ann, room);
        for (int i = 0; i < 600; ++i)
            engine.addTextMessage(ann, room);
        // With this one there are 602 messages in the range, more than one turn takes. The oldest
        // and the newest each get an attachment, so the events show in which turn they went.
        const qint64 newest = engine.addTextMessage(ann, room);
        constexpr qint64 neverStored = 9999;
        // Created at 3000, outside the range, and without a stored parent that could take it
        // along, so it must survive.
        const qint64 laterComment = engine.addTextMessage(ann, room, neverStored, 3000);
        for (const qint64 textMessageId : {oldest, newest})
            engine.addAttachment(textMessageId);
        engine.takeEvents();
        const auto storedIds = [&] { return engine.storage()->textMessageDao()->selectAllTextMessageIds(); };
        const auto clearedEvent = [](const QString& usersToNotify) {
            return QString("ChatHistoryClearedEngineEvent[m_roomId=1, m_deletedAttachmentIds.size()=1, "
                           "m_usersToNotify={"_L1 +
                           usersToNotify + "}]"_L1);
        };

        engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000));
        // The call itself does the first turn. Its event names no users, since the clearing is not
        // finished; the last event names them.
        QCOMPARE(engine.takeEvents(), QStringList(clearedEvent(QString())));
        QVERIFY(storedIds().contains(oldest) && !storedIds().contains(newest));

        LogCapture log;
        // This message still waits for a later turn. It must not be reported as not found when its
        // turn comes.
        engine->textMessageEngine()->deleteTextMessageByTextMessageId(oldest + 1);
        // Asking again for the same range while the clearing runs must not disturb it.
        engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000)); // by somebody who sees no change
        // Stored after the clearing was ordered, so it stays, although it takes its default time
        // just like the messages being cleared.
        const qint64 written = engine.addTextMessage(ann, room);
        // Comments on messages that are being cleared go too, in spite of their current time. One
        // parent is still stored, the other is already gone.
        for (const qint64 answered : {oldest, newest})
            engine.addTextMessage(ann, room, answered, QDateTime::currentMSecsSinceEpoch());
        // Also written now, but its parent does not belong to the clearing, so it stays.
        const qint64 newComment =
            engine.addTextMessage(ann, room, neverStored, QDateTime::currentMSecsSinceEpoch());
        engine.takeEvents();
        // Retries while running the event loop, in which the remaining turns take place.
        QTRY_COMPARE(storedIds(), FlatSet<qint64>({laterComment, written, newComment}));
        QCOMPARE(engine.takeEvents().constLast(), clearedEvent(u"1"_s));
        QVERIFY(log.take().filter(u"not found"_s).isEmpty());
    }

    void clearsTheRestWhenTheProgramQuits() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        // The attachment hangs on the oldest message, which goes last, so the last event must
        // count it.
        engine.addAttachment(engine.addTextMessage(ann, room));
        for (int i = 0; i < 800; ++i)
            engine.addTextMessage(ann, room);
        engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000));
        engine.takeEvents();

        const LogCapture log;
        // The loop ends almost as soon as it starts, with no time for ordinary turns. The rest
        // must therefore be cleared by the time exec returns.
        QTimer::singleShot(0, QCoreApplication::instance(), &QCoreApplication::quit);
        QCoreApplication::exec();
        QVERIFY(engine.storage()->textMessageDao()->selectAllTextMessageIds().isEmpty());
        QVERIFY(engine.takeEvents().constLast().contains(u"m_deletedAttachmentIds.size()=1"_s));
        QTest::qWait(100); // the next turn finds nothing left
    }

    void oneRoomIsClearedInATurnTheSmallestFirst() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        QStringList lastEvents;
        for (const int messageCount : {800, 600, 1}) {
            const qint64 room = engine.addRoom(RoomType::Public, {ann});
            for (int i = 0; i < messageCount; ++i)
                engine.addTextMessage(ann, room);
            // Prepending reverses the order: rooms 1, 2 and 3 with 800, 600 and 1 messages are
            // expected to finish as 3, 2, 1.
            lastEvents.prepend(
                u"ChatHistoryClearedEngineEvent[m_roomId=%1, m_deletedAttachmentIds.size()=0, m_usersToNotify={1}]"_s
                    .arg(room));
        }
        engine.takeEvents();
        for (const qint64 room : {1, 2, 3})
            engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000));
        // Three calls but one event: the first room had its turn within the call, and the other
        // two wait.
        QCOMPARE(engine.takeEvents().size(), 1);
        QTRY_VERIFY(engine.storage()->textMessageDao()->selectAllTextMessageIds().isEmpty());
        // Events of unfinished turns name no users, so filtering by "{1}" leaves the final event
        // of each room.
        QCOMPARE(engine.takeEvents().filter(u"{1}"_s), lastEvents);
    }

    void clearingWaitsForSpaceOnTheDisk() {
        EngineFixture engine(EngineFixture::InFile);
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        engine.addAttachment(engine.addTextMessage(ann, room));
        engine.addTextMessage(ann, room);
        engine.takeEvents();
        const auto storedIds = [&] { return engine.storage()->textMessageDao()->selectAllTextMessageIds(); };
        {
            // As long as this object lives, writing to the table fails. The block ends it, and
            // with it the shortage.
            const FullDiskFixture disk(engine, {u"TEXT_MESSAGE"_s});
            const LogCapture log;
            engine->roomEngine()->clearChatHistory(room, TimeRange(0, 2000));
            // A retry while the disk is still full must change and announce nothing.
            passAMinute();
            QCOMPARE(storedIds().size(), 2);
            QVERIFY(engine.takeEvents().isEmpty());
        }
        // Written while the clearing waits. The retry keeps to the messages meant at the time of
        // the call, so this one stays.
        const qint64 written = engine.addTextMessage(ann, room);
        passAMinute();
        QCOMPARE(storedIds(), FlatSet<qint64>({written}));
        QCOMPARE(engine.takeEvents().size(), 1);
    }

    void noOtherRoomIsTakenForTheRemainsOfADeletedOne() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const auto store = [&engine](qint64 roomId, const RoomType& type, const QString& name,
                                     qint64 modified) {
            engine.storage()->roomDao()->insertOrReplaceRoom(
                Room(roomId, type, name, RoomProperties(), -1, modified));
        };
        // Rooms 1 to 4 each differ from the remains of a deleted room in a single point: the first
        // is public, the second has a name, the third has a real modification time and the fourth
        // has a member. Room 5 differs in none and is removed.
        store(1, RoomType::Public, {}, -1);
        store(2, RoomType::Private, u"r"_s, -1);
        store(3, RoomType::Private, {}, 1000);
        store(4, RoomType::Private, {}, -1);
        engine->userToRoomRelationEngine()->createUserToRoomRelation(
            UserToRoomRelation(ann, 4, UserToRoomRelationProperties()));
        store(5, RoomType::Private, {}, -1);
        QTRY_COMPARE(engine.storage()->roomDao()->selectAllRooms().roomIds(), FlatSet<qint64>({1, 2, 3, 4}));
    }

    void aLargeRoomIsGoneAtOnceAndItsMessagesInTurns() {
        EngineFixture engine(EngineFixture::InFile);
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 room = engine.addRoom(RoomType::Private, {ann, ben});
        // The inner call comes first, so this room gets id 2. Its message must outlive the
        // deletion of room 1.
        const qint64 other = engine.addTextMessage(ann, engine.addRoom(RoomType::Public, {ann}));
        engine.addAttachment(engine.addTextMessage(ann, room));
        for (int i = 0; i < 600; ++i)
            engine.addTextMessage(ann, room);
        engine.addAttachment(engine.addTextMessage(ben, room));
        engine.takeEvents();
        const auto storedIds = [&] { return engine.storage()->textMessageDao()->selectAllTextMessageIds(); };
        const auto storedRoomIds = [&] { return engine.storage()->roomDao()->selectAllRooms().roomIds(); };

        RoomEngine* rooms = engine->roomEngine();
        rooms->deleteRoomByRoomId(room);
        // The order matters to listeners: picture, then memberships, then the room. Both
        // attachments are already listed here, although the messages are deleted later, and both
        // users are named although their memberships are gone.
        QCOMPARE(
            engine.takeEvents(),
            QStringList(
                {u"RoomPictureDeletedEngineEvent[m_roomId=1]"_s,
                 u"UserToRoomRelationDeletedEngineEvent[m_userId=1, m_roomId=1, m_usersToNotify={1,2}]"_s,
                 u"UserToRoomRelationDeletedEngineEvent[m_userId=2, m_roomId=1, m_usersToNotify={1,2}]"_s,
                 u"RoomDeletedEngineEvent[m_roomId=1, m_deletedAttachmentIds.size()=2, m_usersToNotify={1,2}]"_s}));
        QVERIFY(rooms->findRoomByRoomId(room).isNull());
        rooms->createPrivateRoom(ann, ben);
        // The pair can have a new private room at once. It gets id 3, as id 1 is still taken by
        // the remains of the old one.
        QCOMPARE(rooms->findPrivateRoomByUserIds(ann, ben).roomId(), 3);

        // 603 messages were stored, so fewer than 600 means that deletion has begun, and more than
        // one that it has not finished.
        QTRY_VERIFY(storedIds().size() < 600);
        QVERIFY(storedIds().size() > 1);
        delete rooms; // the program ends in between
        engine.takeEvents();
        // A new engine on the same storage has to find the unfinished deletion from the stored
        // data alone; nobody asks for it again.
        const engine_impl::RoomEngineImpl nextRun(engine.storage(), engine.get());
        {
            const FullDiskFixture disk(engine, {u"ROOM"_s});
            const LogCapture log;
            QTRY_COMPARE(storedIds(), FlatSet<qint64>({other}));
            QTest::qWait(100);
            // The messages could be deleted, but the row of room 1 cannot. It must stay until the
            // retry, or the remains would be forgotten.
            QCOMPARE(storedRoomIds(), FlatSet<qint64>({1, 2, 3}));
        }
        passAMinute();
        QTRY_COMPARE(storedRoomIds(), FlatSet<qint64>({2, 3}));
        // No users are named, because the memberships went in the first run. Just one attachment
        // is left to count: that of the oldest message, which goes last.
        QCOMPARE(
            engine.takeEvents().constFirst(),
            u"RoomDeletedEngineEvent[m_roomId=1, m_deletedAttachmentIds.size()=1, m_usersToNotify={}]"_s);
    }
};

REGISTER_TEST(RoomEngineTest)
#include "RoomEngineTest.moc"
