/*
 * Checks how text messages are created, changed, moved, deleted and marked as read, and above all
 * what is announced and in which order. Each test starts with a new engine, two users and two
 * rooms, so message ids start at 1 and can be written out in the expected lines. A ContentEventLog
 * turns events into short lines such as "1:text deleted", and taking them empties the log. Refused
 * calls are recognised by their log messages and by the absence of events.
 */
#include "TextMessageEngine.h"
#include "ContentEventLog.h"
#include "DataLayerException.h"
#include "DiscussionChart.h"
#include "EngineFixture.h"
#include "EntityIdRange.h"
#include "EntityIdToLastModifiedMap.h"
#include "FullDiskFixture.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UnreadTextMessagesSummary.h"

using namespace Qt::StringLiterals;

// All text messages of the fixture say "text".
class TextMessageEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test runs this before each test function and cleanup after it. Ben belongs to the first
    // room only, which the tests of read times rely on. The event log comes last, so it does not
    // record the setup.
    void init() {
        m_engine = std::make_unique<EngineFixture>();
        m_ann = m_engine->addUser(u"ann"_s);
        m_ben = m_engine->addUser(u"ben"_s);
        m_room = m_engine->addRoom(RoomType::Public, {m_ann, m_ben});
        m_otherRoom = m_engine->addRoom(RoomType::Public, {m_ann});
        m_messages = m_engine->get()->textMessageEngine();
        m_events = std::make_unique<ContentEventLog>(m_engine->get());
    }

    void cleanup() {
        // The log was made from the engine and has to go before it.
        m_events.reset();
        m_engine.reset();
    }

    void aNewMessageIsReadByItsAuthorOnly() {
        TextMessageProperties properties;
        properties.setRepliedToTextMessageId(77);
        // A read time that the caller supplies for somebody else is dropped on creation, while the
        // reply id is kept.
        properties.mutableTextMessageReadTimestamps().insert(m_ben, 5);
        const qint64 id = create(m_room, properties);
        QCOMPARE(m_events->take(), QStringList(u"1:hello created"_s));

        const TextMessage message = m_messages->findTextMessageByTextMessageId(id);
        TextMessageReadTimestamps readByAuthor;
        // The author counts as having read the message at the moment it was created.
        readByAuthor.insert(m_ann, message.createdUtcMillis());
        QCOMPARE(message.properties().textMessageReadTimestamps(), readByAuthor);
        QCOMPARE(message.properties().repliedToTextMessageId(), 77);
        QCOMPARE(message.lastModifiedUtcMillis(), message.createdUtcMillis());
        QVERIFY(qAbs(QDateTime::currentMSecsSinceEpoch() - message.createdUtcMillis()) < 60000);
    }

    void refusesWhatDoesNotFit() {
        const TextMessage stored = message(create(m_room), m_ann, m_room);
        m_events->take();
        LogCapture log;
        m_messages->createTextMessage(stored);
        // The refused message still uses up id 2, which is why the last creation in this test
        // returns 3.
        QCOMPARE(create(99), 2);
        m_messages->createTextMessage(message(9, 99, m_room));
        m_messages->updateTextMessage(message(9, m_ann, m_room));
        m_messages->deleteTextMessageByTextMessageId(9);
        // A refused creation logs the reason and then its failure, while a refused update or
        // deletion logs just the reason.
        QCOMPARE(log.take(), QStringList({
                                 u"\"TextMessage already exists with textMessageId=1.\""_s,
                                 u"doCreateTextMessage failed"_s,
                                 u"\"Room not found by roomId=99.\""_s,
                                 u"doCreateTextMessage failed"_s,
                                 u"\"User not found by userId=99.\""_s,
                                 u"doCreateTextMessage failed"_s,
                                 u"\"TextMessage not found by textMessageId=9.\""_s,
                                 u"\"TextMessage not found by textMessageId=9.\""_s,
                             }));
        QVERIFY(m_events->take().isEmpty());
        QCOMPARE(m_messages->textMessageCount(), 1);
        QCOMPARE(create(m_room), 3);
    }

    void updatingInPlaceAndMoving() {
        const qint64 top = m_engine->addTextMessage(m_ann, m_room);
        m_engine->addTextMessage(m_ben, m_room, top);
        m_engine->addAttachment(top);

        // Within the same room the message is changed in place, so its comment and attachment stay
        // and one event carries the new and the old text.
        m_messages->updateTextMessage(message(top, m_ann, m_room, u"new"_s));
        QCOMPARE(m_events->take(), QStringList(u"1:new updated, was 1:text"_s));

        m_messages->updateTextMessage(message(top, m_ann, m_otherRoom, u"moved"_s));
        // Moving to another room costs the message its comment and its attachment. They go first,
        // then the old message is announced as deleted, and last the update with its new and old
        // state.
        QCOMPARE(m_events->take(), QStringList({u"2:text deleted"_s, u"file 1 of 1 deleted"_s,
                                                u"1:new deleted"_s, u"1:moved updated, was 1:new"_s}));
        QCOMPARE(m_messages->findTextMessageByTextMessageId(top).roomId(), m_otherRoom);
        QCOMPARE(m_messages->textMessageCount(), 1);
    }

    void aBatchTellsOfNewThenOfChangedMessages() {
        const qint64 changed = m_engine->addTextMessage(m_ann, m_room);
        const qint64 moved = m_engine->addTextMessage(m_ann, m_room);
        const qint64 changedToo = m_engine->addTextMessage(m_ann, m_room);
        m_messages->createOrUpdateTextMessages(TextMessageSet({
            message(changed, m_ann, m_room, u"a"_s),
            message(moved, m_ann, m_otherRoom, u"b"_s),
            message(changedToo, m_ann, m_room, u"c"_s),
            message(8, m_ann, 99, u"refused"_s),
            message(9, m_ann, m_room, u"d"_s),
        }));
        // Message 2 changes rooms, so it is deleted and then announced along with the new message
        // 9. Messages 1 and 3 share one update event. Message 8 is refused for its unknown room
        // without holding up the others.
        QCOMPARE(m_events->take(), QStringList({u"2:text deleted"_s, u"2:b+9:d created elsewhere"_s,
                                                u"1:a+3:c updated, was 1:text+3:text"_s}));
        m_messages->createOrUpdateTextMessages(TextMessageSet());
        QVERIFY(m_events->take().isEmpty());
    }

    void deletionTakesCommentsAndAttachmentsFirst() {
        const qint64 top = m_engine->addTextMessage(m_ann, m_room);
        const qint64 comment = m_engine->addTextMessage(m_ben, m_room, top);
        const qint64 nextComment = m_engine->addTextMessage(m_ben, m_room, top);
        const qint64 commentOnComment = m_engine->addTextMessage(m_ben, m_room, comment);
        const qint64 untouched = m_engine->addTextMessage(m_ann, m_room);
        // Attachments get ids in this order, so the second one of the top message is file 6.
        for (const qint64 id : {top, comment, nextComment, commentOnComment, untouched, top})
            m_engine->addAttachment(id);

        m_messages->deleteTextMessageByTextMessageId(top);
        // The deepest comment goes first: 4 hangs on 2, then comes 3, and the top message last.
        // Each message's files go before the message itself, so no event tells of a file whose
        // message is already gone.
        QCOMPARE(m_events->take(), QStringList({
                                       u"file 4 of 4 deleted"_s,
                                       u"4:text deleted"_s,
                                       u"file 2 of 2 deleted"_s,
                                       u"2:text deleted"_s,
                                       u"file 3 of 3 deleted"_s,
                                       u"3:text deleted"_s,
                                       u"file 1 of 1 deleted"_s,
                                       u"file 6 of 1 deleted"_s,
                                       u"1:text deleted"_s,
                                   }));
        QCOMPARE(m_messages->textMessageIdToLastModifiedMap(m_room).entityIds(), QList<qint64>({untouched}));
    }

    // Nobody checks a message's parent when it is stored.
    void deletionEndsWhereParentsGoRoundInCircles() {
        // The first message gets id 1 and so is its own parent. It must be deleted once and not be
        // visited again.
        m_engine->addTextMessage(m_ann, m_room, 1);
        m_messages->deleteTextMessageByTextMessageId(1);
        QCOMPARE(m_events->take(), QStringList(u"1:text deleted"_s));

        // These get the ids 2, 3 and 4 with the parents 4, 2 and 3. Starting from 3, its comment
        // is 4, whose comment is 2, whose comment would be 3 again. There the search ends, and
        // deletion runs back from the deepest: 2, 4, 3.
        m_engine->addTextMessage(m_ann, m_room, 4);
        m_engine->addTextMessage(m_ann, m_room, 2);
        m_engine->addTextMessage(m_ann, m_room, 3);
        m_messages->deleteTextMessageByTextMessageId(3);
        QCOMPARE(m_events->take(),
                 QStringList({u"2:text deleted"_s, u"4:text deleted"_s, u"3:text deleted"_s}));
    }

    void refusedDeletionTakesNothingAway() {
        EngineFixture engine(EngineFixture::InFile);
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 room = engine.addRoom(RoomType::Public, {ann});
        const qint64 top = engine.addTextMessage(ann, room);
        engine.addTextMessage(ann, room, top);
        engine.addAttachment(top);
        // Deleting rows of this table fails from here on, so the attachment of the top message
        // cannot be removed.
        const FullDiskFixture disk(engine, {u"ATTACHMENT"_s});
        const LogCapture log;
        for (int i = 0; i < 2; ++i) { // the second time the database is known to fail
            QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                     engine->textMessageEngine()->deleteTextMessageByTextMessageId(top));
            // Both messages must still be there. Without undoing everything, the comment, which is
            // deleted before the attachment's message, could be lost.
            QCOMPARE(engine->textMessageEngine()->textMessageCount(), 2);
        }
    }

    void deletesByAuthorRoomAndRange() {
        const qint64 top = m_engine->addTextMessage(m_ann, m_room);
        m_engine->addTextMessage(m_ben, m_room);
        m_engine->addTextMessage(m_ben, m_room, top);
        m_engine->addTextMessage(m_ann, m_otherRoom);
        m_engine->addTextMessage(m_ann, m_room);

        LogCapture log;
        // Both ends of the range count. Message 3 lies outside it but goes as a comment on 1, and
        // before it.
        m_messages->deleteTextMessagesByRoomIdAndTextMessageIdRange(m_room, EntityIdRange(1, 2));
        QCOMPARE(m_events->take(),
                 QStringList({u"3:text deleted"_s, u"1:text deleted"_s, u"2:text deleted"_s}));
        // Covers all rooms: message 4 is in the other room, 5 in this one.
        m_messages->deleteTextMessagesByUserId(m_ann);
        QCOMPARE(m_events->take(), QStringList({u"4:text deleted"_s, u"5:text deleted"_s}));
        QVERIFY(log.take().isEmpty());

        m_engine->addTextMessage(m_ann, m_room);
        m_engine->addTextMessage(m_ann, m_room, 6);
        m_messages->deleteTextMessagesByRoomId(m_room);
        QCOMPARE(m_events->take(), QStringList({u"7:text deleted"_s, u"6:text deleted"_s}));
        // Deleting 6 already took its comment 7. When 7 comes up in its own right it is gone,
        // which is logged but does no harm.
        QCOMPARE(log.take(), QStringList(u"\"TextMessage not found by textMessageId=7.\""_s));
    }

    void readTimesAreKeptWithinReason() {
        const qint64 late = m_engine->addTextMessage(m_ann, m_room);
        const qint64 early = m_engine->addTextMessage(m_ann, m_room);
        const qint64 hidden = m_engine->addTextMessage(m_ann, m_otherRoom);
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        LogCapture log;
        m_messages->setTextMessageReadTimestamps(
            m_ben, {{late, now + 3600000}, {early, -5}, {hidden, 5}, {98, 5}, {99, 5}});
        // Two missing messages give one full log line and a count, so a long list of bad ids
        // cannot flood the log.
        QCOMPARE(log.take(), QStringList({u"Cannot set read timestamp because the reader is not related to "
                                          "the room in which the text message is located."_s,
                                          u"\"TextMessage not found by textMessageId=98.\""_s,
                                          u"Errors like this one: 2"_s}));
        // Both accepted messages share one event.
        QCOMPARE(m_events->take(), QStringList(u"1:text+2:text updated, was 1:text+2:text"_s));

        // A time in the future is cut to the current time, and a negative one is raised to 0.
        QVERIFY(readTime(late, m_ben) >= now && readTime(late, m_ben) < now + 3600000);
        QCOMPARE(readTime(early, m_ben), 0);
        // Setting read times counts as a modification, unlike marking as read in the next test.
        QVERIFY(m_messages->findTextMessageByTextMessageId(late).lastModifiedUtcMillis() >= now);
        QVERIFY(
            m_messages->unreadTextMessagesSummaryByUserId(m_ben).roomIdToUnreadTextMessageIdsMap().isEmpty());

        // If no entry is accepted, no event is sent.
        m_messages->setTextMessageReadTimestamps(m_ben, {{hidden, 5}});
        QVERIFY(m_events->take().isEmpty());
    }

    void markingAsReadLeavesMessagesUnmodified() {
        for (int i = 0; i < 3; ++i)
            m_engine->addTextMessage(m_ann, m_room);
        // Taken before any marking, to be compared at the end.
        const QByteArray checksum = m_messages->textMessageSummaryChecksum(m_room, 10);
        const auto unread = [this] {
            return m_messages->unreadTextMessagesSummaryByUserId(m_ben).roomIdToUnreadTextMessageIdsMap();
        };

        m_messages->markAsReadTextMessagesByTextMessageIds({2}, m_ben);
        QCOMPARE(unread(), (QMap<qint64, FlatSet<qint64>>{{m_room, {1, 3}}}));
        // Marking as read also queues a local data item, and this is announced first.
        QCOMPARE(eventNames(), QStringList({u"LocalDataItemCreatedEngineEvent"_s,
                                            u"TextMessagesMarkedAsReadEngineEvent"_s}));
        m_messages->markAsReadAllUnreadTextMessagesInRoom(m_room, m_ben);
        QVERIFY(unread().isEmpty());
        QCOMPARE(eventNames().size(), 2);
        m_messages->markAsReadAllUnreadTextMessagesInRoom(m_room, m_ben);
        // With nothing left unread no item is queued, but the event about marking is still sent.
        QCOMPARE(eventNames(), QStringList(u"TextMessagesMarkedAsReadEngineEvent"_s));
        QCOMPARE(m_messages->textMessageSummaryChecksum(m_room, 10), checksum);
    }

private:
    // Lets the engine choose the id and returns it, even if the message was refused. The author is
    // ann and the parent 0 makes it a top-level message.
    qint64 create(qint64 roomId, const TextMessageProperties& properties = {}) {
        return m_messages->createTextMessage(m_ann, roomId, 0, TextMessageType::Regular,
                                             TextMarkupType::TextPlain, u"hello"_s, properties);
    }

    // Builds a message without storing it, with an id chosen by the caller. This lets the tests
    // aim at existing, missing and duplicate ids.
    static TextMessage message(qint64 id, qint64 userId, qint64 roomId, const QString& text = {}) {
        return TextMessage(id, userId, roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain, text,
                           TextMessageProperties(), 1000, 1000);
    }

    qint64 readTime(qint64 textMessageId, qint64 userId) const {
        const TextMessage textMessage = m_messages->findTextMessageByTextMessageId(textMessageId);
        for (const auto& entry : textMessage.properties().textMessageReadTimestamps().entries()) {
            if (entry.userId == userId)
                return entry.readUtcMillis;
        }
        // No entry for this user. As -1 it differs from 0, which is a valid read time.
        return -1;
    }

    QStringList eventNames() {
        QStringList names;
        for (const QString& line : m_events->take())
            names << line.section(u'[', 0, 0);
        return names;
    }

    std::unique_ptr<EngineFixture> m_engine;
    // Declared after the engine and so destroyed before it, as in cleanup.
    std::unique_ptr<ContentEventLog> m_events;
    // Belongs to the engine, so it is valid between init and cleanup only.
    TextMessageEngine* m_messages = nullptr;
    qint64 m_ann = 0;
    qint64 m_ben = 0;
    qint64 m_room = 0;
    qint64 m_otherRoom = 0;
};

REGISTER_TEST(TextMessageEngineTest)
#include "TextMessageEngineTest.moc"
