/*
 * Checks the read queries of the text message engine against one small, fixed set of messages.
 * init() builds a fresh engine before a test and cleanup() drops it afterwards, so the tests share
 * no stored data. The expected values are literal ids: messages are numbered from 1 in the order
 * of creation, which ties the numbers in the tests to the order of the calls in init(). Messages
 * that a test adds itself go on from 8.
 */
#include "DiscussionChart.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessageEngine.h"
#include "TextMessageSet.h"
#include "UserToRoomRelationEngine.h"

using namespace Qt::StringLiterals;

class TextMessageQueriesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // In the first room: 1 by ann with the comments 3 by ben and 4 by ann, 5 by ben, 7 by ann on 5.
    void init() {
        m_engine = std::make_unique<EngineFixture>();
        m_messages = m_engine->get()->textMessageEngine();
        m_ann = m_engine->addUser(u"ann"_s);
        m_ben = m_engine->addUser(u"ben"_s);
        m_cat = m_engine->addUser(u"cat"_s);
        // Cat joins no room, ann is in both, and ben is in the first one only.
        m_room = m_engine->addRoom(RoomType::Public, {m_ann, m_ben});
        m_otherRoom = m_engine->addRoom(RoomType::Public, {m_ann});
        m_engine->addTextMessage(m_ann, m_room);
        // Takes id 2 in the other room, so the first room's ids have a gap. Moving this call would
        // renumber the messages after it.
        m_engine->addTextMessage(m_ann, m_otherRoom);
        m_engine->addTextMessage(m_ben, m_room, 1);
        m_engine->addTextMessage(m_ann, m_room, 1);
        m_engine->addTextMessage(m_ben, m_room);
        m_engine->addTextMessage(m_ann, m_otherRoom);
        m_engine->addTextMessage(m_ann, m_room, 5);
    }

    // m_messages belongs to the engine and must not be used after this until init() has set it
    // again.
    void cleanup() { m_engine.reset(); }

    // 0 stands for a null message.
    void singleMessages() {
        const auto previous = [this](qint64 id) {
            return m_messages->findPreviousTextMessageInRoom(id).textMessageId();
        };
        // The neighbour is looked up within the room: before 3 comes 1, not 2, and before 6 comes
        // 2. The first message of a room and an unknown id both give the null message.
        QCOMPARE(QList<qint64>({previous(1), previous(3), previous(5), previous(6), previous(99)}),
                 QList<qint64>({0, 1, 4, 2, 0}));

        // A comment can be the last message of a room: 7 is one on 5.
        QCOMPARE(m_messages->lastTextMessageByRoomId(m_room).textMessageId(), 7);
        QVERIFY(m_messages->lastTextMessageByRoomId(99).isNull());

        const auto lastInMainThread = [this](qint64 userId) {
            return m_messages->lastTextMessageInMainThreadByUserIdAndRoomId(userId, m_room).textMessageId();
        };
        // This becomes message 8, a comment and the only message by cat, so the main thread has
        // nothing by cat. In the same way ann gets 1, not her later comments 4 and 7.
        m_engine->addTextMessage(m_cat, m_room, 5);
        QCOMPARE(QList<qint64>({lastInMainThread(m_ann), lastInMainThread(m_ben), lastInMainThread(m_cat)}),
                 QList<qint64>({1, 5, 0}));

        const auto lastInDiscussion = [this](qint64 userId, qint64 parentId) {
            return m_messages->lastTextMessageInDiscussionByUserIdAndParentTextMessageId(userId, parentId)
                .textMessageId();
        };
        QCOMPARE(lastInDiscussion(m_ann, 1), 4);
        // The top level message counts as part of its own discussion: 5 is by ben, who wrote no
        // comment on it.
        QCOMPARE(lastInDiscussion(m_ben, 5), 5);
        QCOMPARE(lastInDiscussion(m_cat, 1), 0);
    }

    void discussions() {
        LogCapture log;
        QCOMPARE(m_messages->discussionTextMessageIdsByTopLevelTextMessageId(1), FlatSet<qint64>({3, 4}));
        QCOMPARE(m_messages->discussionUserIdsByTopLevelTextMessageId(5), FlatSet<qint64>({m_ann}));
        // A top level message without comments is an ordinary empty result and logs nothing,
        // unlike the comment 3 and the unknown id 99 below.
        QVERIFY(m_messages->discussionTextMessageIdsByTopLevelTextMessageId(2).isEmpty());
        // Separates the silent queries from the two that have to log.
        QVERIFY(log.take().isEmpty());
        QVERIFY(m_messages->discussionTextMessageIdsByTopLevelTextMessageId(3).isEmpty());
        QVERIFY(m_messages->discussionUserIdsByTopLevelTextMessageId(99).isEmpty());
        QCOMPARE(log.take(), QStringList({u"\"Top level TextMessage expected by textMessageId=3.\""_s,
                                          u"\"TextMessage not found by textMessageId=99.\""_s}));
    }

    void usersSeeMessagesOfTheirRoomsOnly() {
        // Message 2 is in a room that ben is not in, and 99 does not exist. Both are left out of
        // the result, and the rest is still returned.
        QCOMPARE(ids(m_messages->textMessagesByTextMessageIdsAndUserId({1, 2, 3, 99}, m_ben)),
                 QList<qint64>({1, 3}));
        m_engine->get()->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(m_ben, m_room);
        // Without the membership even ben's own message 3 is withheld.
        QVERIFY(m_messages->textMessagesByTextMessageIdsAndUserId({1, 2, 3, 99}, m_ben).isEmpty());
    }

    void meetingsComeByTheirDates() {
        // The meetings get the ids 8, 9 and 10 in the order of these calls. By their start times
        // 1000, 2000 and 3000 the order is 9, 10, 8, with the rooms mixed.
        addMeeting(m_room, 3000);
        addMeeting(m_otherRoom, 1000);
        addMeeting(m_room, 2000);
        QCOMPARE(m_messages->meetingTextMessageIdsByUserIdSortedByMeetingDateTime(m_ann),
                 QList<qint64>({9, 10, 8}));
        QCOMPARE(m_messages->meetingTextMessageIdsByUserIdSortedByMeetingDateTime(m_ben),
                 QList<qint64>({10, 8}));
        QVERIFY(m_messages->meetingTextMessageIdsByUserIdSortedByMeetingDateTime(m_cat).isEmpty());
    }

    void pagesGoTheRightWay() {
        // The room holds 1, 3, 4, 5 and 7. The newest two are chosen from the end but come back
        // oldest first.
        QCOMPARE(ids(m_messages->latestTextMessagesInRoom(m_room, 0, 2)), QList<qint64>({5, 7}));
        // Of the comments on 1 only 3 comes before 4, and 1 itself is not part of the page.
        QCOMPARE(ids(m_messages->previousTextMessagesInRoom(m_room, 1, 4, 9)), QList<qint64>({3}));
        // After 1 the main thread goes on with 5; the comments 3, 4 and 7 are passed over.
        QCOMPARE(ids(m_messages->nextTextMessagesInRoom(m_room, 0, 1, 9)), QList<qint64>({5}));
    }

private:
    // Keeps the order of iteration, so that comparing the list checks the sequence and not just
    // the content.
    static QList<qint64> ids(const TextMessageSet& textMessages) {
        QList<qint64> ids;
        for (const TextMessage& textMessage : textMessages)
            ids << textMessage.textMessageId();
        return ids;
    }

    void addMeeting(qint64 roomId, qint64 startUtcMillis) {
        TextMessageProperties properties;
        properties.setDateTimeDuration(DateTimeDuration(startUtcMillis, 60000));
        m_messages->createTextMessage(m_ann, roomId, 0, TextMessageType::Meeting, TextMarkupType::TextPlain,
                                      QString(), properties);
    }

    std::unique_ptr<EngineFixture> m_engine;
    TextMessageEngine* m_messages = nullptr;
    qint64 m_ann = 0;
    qint64 m_ben = 0;
    qint64 m_cat = 0;
    qint64 m_room = 0;
    qint64 m_otherRoom = 0;
};

REGISTER_TEST(TextMessageQueriesTest)
#include "TextMessageQueriesTest.moc"
