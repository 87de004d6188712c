/*
 * Changes rooms, users, messages and pictures directly through the engines and checks which
 * network events then reach the clients of the people concerned. Before a test function runs,
 * init() builds a World whose constructor empties the clients' queues, so that a test sees just
 * what its own steps caused. Taking events empties the queues again, which makes the order of
 * changes and takes part of the expectation. Some events are expected straight away, others after
 * settle() or after waiting, and several tests use this difference to tell immediate news from
 * news that is held back and combined.
 */
#include "Attachment.h"
#include "AttachmentEngine.h"
#include "LogCapture.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomPicture.h"
#include "RoomPictureEngine.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UnreadableTable.h"
#include "User.h"
#include "UserEngine.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "text_message/create/TextMessageCreatedEvent.h"
#include "text_message/update/TextMessageChangedEvent.h"
#include "user_picture/UserPictureChangedEvent.h"

#include <QThread>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Ann and Bob share a room, Eve is alone, and the administrator is in no room.
class EngineEventHandlerTest : public QObject {
    Q_OBJECT

    struct Person {
        // The initialisers build on one another: addUser() gives the id, addSession() needs that
        // id, and the client connects with that session. They run in the order in which the fields
        // are declared, so the fields have to stay in the order userId, session, client.
        Person(ServerFixture* server, const QString& name, bool isAdmin = false)
            : userId(server->engine.addUser(name, isAdmin)),
              session(server->addSession(userId)),
              client(server->get(), session) {}

        // Waits for so many.
        QList<TextMessage> takeChangedTextMessages(qsizetype count) {
            // Appends whole batches until there are enough, so the result can be longer than count
            // but not shorter. Callers who compare the full list also notice surplus messages, the
            // others cut it with mid(). A message of another type in a batch throws std::bad_cast,
            // as the cast is to a reference.
            constexpr auto type = NetworkMessageType::TextMessageChangedEvent;
            QList<TextMessage> textMessages;
            while (textMessages.size() < count) {
                for (const auto& message : client.takeMessagesUntil(type))
                    textMessages << dynamic_cast<const TextMessageChangedEvent&>(*message).textMessage();
            }
            return textMessages;
        }
        QList<qint64> takeChangedTextMessageIds(qsizetype count) {
            QList<qint64> ids;
            for (const TextMessage& textMessage : takeChangedTextMessages(count))
                ids << textMessage.textMessageId();
            return ids;
        }

        qint64 userId;
        // Turns null when the session is deleted, which lets a test see that a login has ended
        // without touching a dangling pointer.
        QPointer<UserSession> session;
        ClientFixture client;
    };

    // Members are built from top to bottom: the server comes first because the people add
    // themselves to it, and the room comes last because it needs the ids of Ann and Bob.
    // Destruction runs the other way round, so the clients go before their server.
    struct World {
        ServerFixture server;
        Person ann{&server, u"ann"_s};
        Person bob{&server, u"bob"_s};
        Person eve{&server, u"eve"_s};
        Person admin{&server, u"admin"_s, true};
        qint64 roomId = server.engine.addRoom(RoomType::Public, {ann.userId, bob.userId});

        // Throws away what the set-up itself caused; otherwise the first comparison of a test
        // would see it too.
        World() { takeEventsOnceSettled(); }

        // Of Ann, Bob, Eve and the administrator, as "DataSyncRequiredEvent|DataSyncRequiredEvent||".
        QString takeEvents() {
            // Empties the four queues in this fixed order. One person's events are joined with "+"
            // and people are separated by "|", so there are three bars even if nobody heard
            // anything. "A+B|A||" means that Ann got A and then B, Bob got A, and the other two
            // got nothing.
            QStringList events;
            for (Person* person : {&ann, &bob, &eve, &admin})
                events << person->client.takeMessageNames().join(u'+');
            return events.join(u'|');
        }
        QString takeEventsOnceSettled() {
            // Needed for events that the server puts off, such as DataSyncRequiredEvent. Tests
            // call takeEvents() directly where an event is expected at once.
            server.settle();
            return takeEvents();
        }

        // By Ann, with a text that isn't sent again for every reader.
        qint64 createLongTextMessage(int length = 20'000) {
            const qint64 textMessageId = server.engine->textMessageEngine()->createTextMessage(
                ann.userId, roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                QString(length, u'x'), TextMessageProperties());
            // Drops the created event, so that a test counting afterwards starts with the changes.
            takeEvents();
            return textMessageId;
        }
        // In Bob's name. Gives the changed message.
        TextMessage react(qint64 textMessageId, const QString& reaction) {
            QThread::msleep(1); // nobody reacts twice within one
            // Starts from the stored message rather than from an earlier copy, so that the update
            // doesn't undo read times and reactions set in the meantime. The returned copy is what
            // was handed to updateTextMessage() and can be compared with what a client receives.
            TextMessageEngine* textMessageEngine = server.engine->textMessageEngine();
            TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(textMessageId);
            textMessage.mutableProperties().mutableTextMessageUserReactions().toggleUserReaction(bob.userId,
                                                                                                 reaction);
            textMessageEngine->updateTextMessage(textMessage);
            return textMessage;
        }
        // By Ann. Gives their ids, with a time at which somebody may read them.
        QMap<qint64, qint64> createWidelyReadTextMessages(int count) {
            TextMessageEngine* textMessageEngine = server.engine->textMessageEngine();
            TextMessageProperties properties;
            // These are 30 readers, with the ids 1'000 to 1'029. They aren't added as users and
            // have no sessions; they just make the list of readers long from the start.
            for (int readerId = 1'000; readerId < 1'030; ++readerId)
                properties.mutableTextMessageReadTimestamps().insert(readerId, 1);
            QMap<qint64, qint64> readTimes;
            for (int i = 0; i < count; ++i) {
                // This overload takes a finished TextMessage, so the id has to be fetched
                // beforehand. It is also the key in the map, which sorts by it: keys() later lists
                // the ids in ascending order.
                const qint64 textMessageId = textMessageEngine->nextTextMessageId();
                textMessageEngine->createTextMessage(
                    TextMessage(textMessageId, ann.userId, roomId, 0, TextMessageType::Regular,
                                TextMarkupType::TextPlain, u"Hi"_s, properties, 1, 1));
                readTimes.insert(textMessageId, 1);
            }
            takeEventsOnceSettled();
            return readTimes;
        }
    };
    std::unique_ptr<World> m_world;

private Q_SLOTS:
    // Qt Test calls init() and cleanup() around each test function, also when a failed comparison
    // made it return early, so the server and sessions of one test don't reach the next.
    void init() { m_world = std::make_unique<World>(); }
    void cleanup() { m_world.reset(); }

    void tellsEverybodyConcerned() {
        World& world = *m_world;
        const Engine* engine = world.server.engine.get();
        const qint64 ann = world.ann.userId;
        const qint64 roomId = world.roomId;

        engine->textMessageEngine()->createTextMessage(ann, roomId, 0, TextMessageType::Regular,
                                                       TextMarkupType::TextPlain, u"Hi"_s,
                                                       TextMessageProperties());
        // Taken without settle(), as message events are expected at once. Ann hears of her own
        // message too, while Eve and the administrator are outside the room and hear nothing.
        QCOMPARE(world.takeEvents(), u"TextMessageCreatedEvent|TextMessageCreatedEvent||"_s);
        // Read back for its id, on which the update, the attachment and the deletion below depend.
        TextMessage message = engine->textMessageEngine()->lastTextMessageByRoomId(roomId);
        message.setText(u"Hello"_s);
        engine->textMessageEngine()->updateTextMessage(message);
        QCOMPARE(world.takeEvents(), u"TextMessageChangedEvent|TextMessageChangedEvent||"_s);

        Attachment attachment =
            engine->attachmentEngine()->createAttachment(message.textMessageId(), u"file"_s, 5);
        QCOMPARE(world.takeEvents(), u"AttachmentCreatedEvent|AttachmentCreatedEvent||"_s);
        attachment.setFileName(u"other"_s);
        engine->attachmentEngine()->updateAttachment(attachment);
        QCOMPARE(world.takeEvents(), u"AttachmentChangedEvent|AttachmentChangedEvent||"_s);
        engine->attachmentEngine()->deleteAttachmentByAttachmentId(attachment.attachmentId());
        QCOMPARE(world.takeEvents(), u"AttachmentDeletedEvent|AttachmentDeletedEvent||"_s);
        engine->textMessageEngine()->deleteTextMessageByTextMessageId(message.textMessageId());
        QCOMPARE(world.takeEvents(), u"TextMessageDeletedEvent|TextMessageDeletedEvent||"_s);

        engine->roomPictureEngine()->createOrUpdateRoomPicture(roomId, "png"_ba, RoomPictureProperties());
        QCOMPARE(world.takeEvents(), u"RoomPictureChangedEvent|RoomPictureChangedEvent||"_s);
        engine->userPictureEngine()->createOrUpdateUserPicture(ann, "png"_ba, UserPictureProperties());
        // Unlike the room's picture, a user's picture also concerns the administrator, who shares
        // no room with Ann. Eve, in third place, hears nothing.
        const QString pictureEvents = u"UserPictureChangedEvent|UserPictureChangedEvent||"
                                      "UserPictureChangedEvent"_s;
        QCOMPARE(world.takeEvents(), pictureEvents);
        engine->userPictureEngine()->deleteUserPictureByUserId(ann);
        // A deletion is told as a change: the picture still names its user, but has no image data
        // and a modification time of 0. Bob's queue is emptied here to look inside the event,
        // which is why his place is empty in the next comparison.
        const auto messages = world.bob.client.takeMessages();
        QCOMPARE(messages.size(), 1);
        const UserPicture picture =
            dynamic_cast<const UserPictureChangedEvent&>(*messages.first()).userPicture();
        QCOMPARE(picture.userId(), ann);
        QVERIFY(!picture.isNull() && picture.imageData().isEmpty() && picture.lastModifiedUtcMillis() == 0);
        QCOMPARE(world.takeEventsOnceSettled(), u"UserPictureChangedEvent|||UserPictureChangedEvent"_s);

        // One request to synchronise for any number of changes.
        const Room room = engine->roomEngine()->findRoomByRoomId(roomId);
        // The room is written back twice as it was. Nothing settles in between, so both updates
        // end in a single event for Ann and one for Bob.
        engine->roomEngine()->updateRoom(room);
        engine->roomEngine()->updateRoom(room);
        QCOMPARE(world.takeEventsOnceSettled(), u"DataSyncRequiredEvent|DataSyncRequiredEvent||"_s);
        User user = engine->userEngine()->findUserByUserId(ann);
        // Ann isn't an administrator anyway, so the value stays the same; the update alone is
        // enough to ask her, Bob and the administrator to synchronise.
        user.setAdmin(false);
        engine->userEngine()->updateUser(user);
        QCOMPARE(world.takeEventsOnceSettled(),
                 u"DataSyncRequiredEvent|DataSyncRequiredEvent||DataSyncRequiredEvent"_s);
        // The former members still hear of it although the room is gone. Its picture, set further
        // up, goes with it, and that event comes before the request to synchronise.
        engine->roomEngine()->deleteRoomByRoomId(roomId);
        QCOMPARE(world.takeEventsOnceSettled(), u"RoomPictureChangedEvent+DataSyncRequiredEvent|"
                                                "RoomPictureChangedEvent+DataSyncRequiredEvent||"_s);
    }

    void tellsOfManyReadersTogether() {
        World& world = *m_world;
        const Engine* engine = world.server.engine.get();
        const auto read = [&](qint64 userId, qint64 textMessageId, qint64 time = 1) {
            engine->textMessageEngine()->setTextMessageReadTimestamps(userId, {{textMessageId, time}});
        };
        const qint64 textMessageId = engine->textMessageEngine()->createTextMessage(
            world.ann.userId, world.roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain, u"Hi"_s,
            TextMessageProperties());
        QList<qint64> readerIds;
        // The readers are real members of the room but get no sessions, so Ann and Bob remain the
        // ones who listen.
        for (int i = 0; i < 30; ++i) {
            readerIds << world.server.engine.addUser(u"reader%1"_s.arg(i));
            engine->userToRoomRelationEngine()->createUserToRoomRelation(
                UserToRoomRelation(readerIds.last(), world.roomId, {}));
        }
        world.takeEventsOnceSettled();
        for (const qint64 readerId : readerIds)
            read(readerId, textMessageId);
        // Told one by one, Ann would get 30 events. Fewer than 15 shows that reads were combined;
        // the exact number is left open.
        QVERIFY(world.ann.client.takeMessages().size() < 15);
        world.bob.client.takeMessages();

        // Looks at the last event because it carries the latest list. There has to be at least
        // one, as last() doesn't allow an empty list.
        const auto readerCount = [](const auto& messages) {
            const auto& event = dynamic_cast<const TextMessageChangedEvent&>(*messages.last());
            return event.textMessage().properties().textMessageReadTimestamps().entries().size();
        };
        read(world.bob.userId, textMessageId);
        read(world.bob.userId, textMessageId, 2); // on his phone
        const auto toldToReader = world.bob.client.takeMessages();
        // Bob's own reads aren't held back from him: two reads, at least two events. The 32
        // entries are the 30 readers, Bob, who counts once although he read twice, and Ann as the
        // author.
        QVERIFY(toldToReader.size() >= 2);
        QCOMPARE(readerCount(toldToReader), 32);
        // Ann hears of Bob's reads later, so this waits for one change after another until her
        // list is complete too.
        while (readerCount(world.ann.client.takeMessagesUntil(NetworkMessageType::TextMessageChangedEvent)) <
               32) {
        }

        // An edit waits for nobody.
        TextMessage message = engine->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
        // The text stays as it is; going through updateTextMessage() is what makes this an edit.
        // Leftovers from the reads are taken before the update, or they would be counted with it.
        message.makeUnread(world.ann.userId);
        world.takeEvents();
        engine->textMessageEngine()->updateTextMessage(message);
        QCOMPARE(world.takeEvents(), u"TextMessageChangedEvent|TextMessageChangedEvent||"_s);
    }

    void sendsLongTextsOnceForManyReaders() {
        World& world = *m_world;
        TextMessageEngine* textMessageEngine = world.server.engine->textMessageEngine();
        const qint64 textMessageId = world.createLongTextMessage();
        // Ann hears of the read at 1 straight away. Those at 2 and 3 follow while the next event
        // is held back, and that event then carries the newest state, so she sees 1 and 3 but not
        // 2.
        for (const qint64 time : {1, 2, 3})
            textMessageEngine->setTextMessageReadTimestamps(world.bob.userId, {{textMessageId, time}});
        QList<qint64> toldTimes;
        for (const TextMessage& textMessage : world.ann.takeChangedTextMessages(2)) {
            for (const auto& entry : textMessage.properties().textMessageReadTimestamps().entries()) {
                if (entry.userId == world.bob.userId)
                    toldTimes << entry.readUtcMillis;
            }
        }
        QCOMPARE(toldTimes, QList<qint64>({1, 3}));
    }

    void reactionsWaitForNoReaders() {
        World& world = *m_world;
        TextMessageEngine* textMessageEngine = world.server.engine->textMessageEngine();
        const qint64 textMessageId = world.createLongTextMessage();
        const auto read = [&](qint64 time) {
            textMessageEngine->setTextMessageReadTimestamps(world.bob.userId, {{textMessageId, time}});
        };
        // The read at 1 is told at once and the one at 2 is held back. The reaction then has to go
        // out as the second event without waiting. Its copy of the message has Bob's read time 2;
        // had it waited until after read(3), the event would carry 3 and the comparison would
        // fail.
        read(1);
        read(2);
        read(2); // on his phone
        const TextMessage textMessage = world.react(textMessageId, u"1"_s);
        read(3);
        QCOMPARE(world.ann.takeChangedTextMessages(2).at(1), textMessage);
    }

    void worksOffWhatNobodyWaitsForInTurns() {
        World& world = *m_world;
        TextMessageEngine* textMessageEngine = world.server.engine->textMessageEngine();
        const QMap<qint64, qint64> readTimes = world.createWidelyReadTextMessages(3'000);
        // Leaves 3'000 changes to tell. Both members then lose their sessions, yet the rest has to
        // be kept and worked off bit by bit. Had the changes been sent in one go or dropped,
        // nothing would be left for Ann's new session, and the wait at the end would be in vain.
        textMessageEngine->setTextMessageReadTimestamps(world.bob.userId, readTimes);
        delete world.ann.session;
        delete world.bob.session;
        ClientFixture annsNewClient(world.server.get(), world.server.addSession(world.ann.userId));
        annsNewClient.takeMessagesUntil(NetworkMessageType::TextMessageChangedEvent); // there are some left
    }

    // Somebody who comes back from a holiday reads all announcements at once.
    void tellsOfOldTextMessagesInTurns() {
        World& world = *m_world;
        TextMessageEngine* textMessageEngine = world.server.engine->textMessageEngine();
        const QMap<qint64, qint64> readTimes = world.createWidelyReadTextMessages(3);

        textMessageEngine->setTextMessageReadTimestamps(world.bob.userId, readTimes);
        const QList<qint64> ids = readTimes.keys();
        // Bob, who did the reading, is told in ascending order of the ids.
        QCOMPARE(world.bob.takeChangedTextMessageIds(3).mid(0, 3), ids);
        // For Ann the first change goes out at once, and of those waiting the newest comes next:
        // with the ids 5, 6 and 7 she hears of 5, 7 and 6.
        QCOMPARE(world.ann.takeChangedTextMessageIds(3), QList<qint64>({ids[0], ids[2], ids[1]}));
    }

    void readersOfRecentMessagesDontWaitForOldOnes() {
        World& world = *m_world;
        const qint64 old = world.createWidelyReadTextMessages(1).firstKey();
        const qint64 recent = world.createLongTextMessage();
        world.server.engine->textMessageEngine()->setTextMessageReadTimestamps(world.bob.userId,
                                                                               {{old, 1}, {recent, 1}});
        // Uses takeMessages() instead of waiting for a number of changes, so both have to be there
        // already. If the recent message queued behind the old one, there would be just one.
        QCOMPARE(world.ann.client.takeMessages().size(), 2);
    }

    void tellsOfManyReactionsTogether() {
        World& world = *m_world;
        const qint64 textMessageId = world.createLongTextMessage();
        for (const QString& reaction : {u"1"_s, u"2"_s, u"3"_s})
            world.react(textMessageId, reaction);
        // Reads the first group of reactions, where the newest one is expected. The message needs
        // at least one group, which react() has seen to.
        const auto reactionsToldTo = [](Person* person, qsizetype count) {
            QStringList reactions;
            for (const TextMessage& textMessage : person->takeChangedTextMessages(count))
                reactions << textMessage.properties()
                                 .textMessageUserReactions()
                                 .groups()
                                 .constFirst()
                                 .reactionUnicodeText();
            return reactions;
        };
        // Bob hears of each of his own reactions. Ann hears of the first and then of the latest
        // state, so "2" is passed over.
        QCOMPARE(reactionsToldTo(&world.bob, 3).mid(0, 3), QStringList({u"1"_s, u"2"_s, u"3"_s}));
        QCOMPARE(reactionsToldTo(&world.ann, 2), QStringList({u"1"_s, u"3"_s}));
    }

    void reactionsToTheNewestMessageDontKeepOthersWaiting() {
        World& world = *m_world;
        const qint64 older = world.createLongTextMessage(500'000);
        const qint64 newest = world.createLongTextMessage(500'000);
        world.react(newest, u"1"_s);
        world.react(older, u"1"_s);
        QList<qint64> toldIds;
        // The newest message changes again before each take, so it is the latest candidate in each
        // round. If the latest simply went first, toldIds would hold nothing but its id; the older
        // one has to get its turn within three rounds.
        for (const QString& reaction : {u"2"_s, u"3"_s, u"4"_s}) {
            world.react(newest, reaction);
            toldIds << world.ann.takeChangedTextMessageIds(1);
        }
        QVERIFY(toldIds.contains(older));
    }

    void sendsEachSessionOneCopyOnItsLatestConnection() {
        World& world = *m_world;
        // This second connection shares Ann's session and takes over from ann.client, which
        // therefore gets nothing below. The phone has a session of its own and so gets its own
        // copy.
        ClientFixture annsNewConnection(world.server.get(), world.ann.session);
        ClientFixture annsPhone(world.server.get(), world.server.addSession(world.ann.userId));
        annsNewConnection.takeMessages();
        world.server.engine->textMessageEngine()->createTextMessage(
            world.ann.userId, world.roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain, u"Hi"_s,
            TextMessageProperties());
        const QStringList once(u"TextMessageCreatedEvent"_s);
        QCOMPARE(world.ann.client.takeMessageNames(), QStringList());
        QCOMPARE(annsPhone.takeMessageNames(), once);
        const auto messages = annsNewConnection.takeMessages();
        QCOMPARE(messages.size(), 1);
        QCOMPARE(dynamic_cast<const TextMessageCreatedEvent&>(*messages.first()).textMessage().text(),
                 u"Hi"_s);
    }

    void addsNewUsersToAutomaticRooms() {
        const EngineFixture& engine = m_world->server.engine;
        Room room = engine->roomEngine()->findRoomByRoomId(m_world->roomId);
        RoomProperties properties;
        properties.setAutoAddNewUsersToThisRoom(true);
        room.setProperties(properties);
        engine->roomEngine()->updateRoom(room);
        // A second room without the property, for comparison: the new user has to end up in the
        // first room and not in this one.
        m_world->server.engine.addRoom(RoomType::Public, {m_world->ann.userId});
        const qint64 userId = m_world->server.engine.addUser(u"new"_s);
        QCOMPARE(engine->userToRoomRelationEngine()->roomIdsByUserId(userId), FlatSet{m_world->roomId});
    }

    void endsLoginsThatNoLongerHold() {
        World& world = *m_world;
        UserEngine* engine = world.server.engine->userEngine();
        // The setter is a pointer to a member function, so one helper serves name, password,
        // status and administrator flag. It reads the user afresh before it updates.
        const auto change = [engine](const Person& person, auto setter, const auto& value) {
            User user = engine->findUserByUserId(person.userId);
            (user.*setter)(value);
            engine->updateUser(user);
        };
        change(world.ann, &User::setUserName, u"anna"_s);
        change(world.bob, &User::setPasswordHash, u"hash"_s);
        change(world.eve, &User::setStatus, UserStatus::Suspended);
        change(world.admin, &User::setAdmin, false);

        // Not before the requester has heard of it, and not a log-in of the meantime.
        QTest::qWait(700);
        QVERIFY(world.ann.session && world.bob.session && world.eve.session);
        // Added after Ann's change but before her old session ends. It has to survive, so it isn't
        // enough to end whatever sessions she has when the time comes.
        const QPointer<UserSession> newSession = world.server.addSession(world.ann.userId);
        // Keeps the event loop running and tries again until the three pointers are null. The
        // sessions that stay are checked after this, when a wrongly ended one would be gone too.
        // Losing administrator rights doesn't end a login.
        QTRY_VERIFY(!world.ann.session && !world.bob.session && !world.eve.session);
        QVERIFY(world.admin.session);
        QVERIFY(newSession);
    }

    void everybodySynchronisesWhatWasLost() {
        World world;
        // The id 99 stands for a user who doesn't exist. When changes were lost, such a session is
        // condemned, while those of existing users are asked to synchronise, Eve included. The
        // object still has to exist at the check below, as the pointer is followed.
        const QPointer<UserSession> nobody = world.server.addSession(99);
        world.takeEventsOnceSettled();
        Q_EMIT world.server.engine.get()->announcedChangesLost();
        QCOMPARE(
            world.takeEventsOnceSettled(),
            u"DataSyncRequiredEvent|DataSyncRequiredEvent|DataSyncRequiredEvent|DataSyncRequiredEvent"_s);
        QVERIFY(nobody->isCondemned());
        QVERIFY(!world.ann.session->isCondemned());
    }

    void asksToSynchroniseOnceTheDiskCanBeRead() {
        ServerFixture server({}, EngineFixture::InFile);
        Person ann{&server, u"ann"_s};
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann.userId});
        server.settle();
        ann.client.takeMessages();
        // Not settled before the table becomes unreadable, so the request to synchronise is still
        // pending at that point.
        server.engine->userToRoomRelationEngine()->updateUserToRoomRelation(
            UserToRoomRelation(ann.userId, roomId, {}));
        {
            LogCapture log;
            // While this object exists the table can't be read: settle() leads to a log entry and
            // Ann is told nothing. It goes at the end of the block, before the log, as it was
            // declared after it.
            const UnreadableTable table(server.engine, u"USER_TO_ROOM_RELATION"_s);
            server.settle();
            QVERIFY(!log.take().isEmpty());
            QCOMPARE(ann.client.takeMessageNames(), QStringList());
        }
        // The failed attempt doesn't use up the request: it has to arrive once the table can be
        // read, without another change.
        ann.client.takeMessagesUntil(NetworkMessageType::DataSyncRequiredEvent);
    }
};

REGISTER_TEST(EngineEventHandlerTest)
#include "EngineEventHandlerTest.moc"
