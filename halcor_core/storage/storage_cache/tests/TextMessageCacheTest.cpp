/*
 * Tests the cache of text messages and the summaries it keeps: unread messages, modification
 * times, discussion charts and checksums. Most tests write through a complete StorageCache and
 * compare with the table under it. Others build a TextMessageCache directly over that table, to
 * give it relations that fail, to pass its summaries on to a second cache, or to feed it damaged
 * bytes. The last test takes ExpiringCache alone and records which ids it has to read.
 */
#include "text_message_cache/TextMessageCache.h"
#include "ArgList.h"
#include "CacheFixture.h"
#include "DataLayerException.h"
#include "LogCapture.h"
#include "RoomCache.h"
#include "TestRegistry.h"
#include "TextMessageSet.h"
#include "UnreadTextMessagesSummary.h"
#include "UserToRoomRelationCache.h"
#include "UserToRoomRelationSet.h"

using namespace Qt::StringLiterals;
using namespace storage_cache_impl;

namespace {

using Ids = FlatSet<qint64>;

// User 1 writes every message here, so user 1 never has them unread. A parent of 0 makes a message
// of the top level, any other parent makes it a comment.
TextMessage makeMessage(qint64 textMessageId, qint64 roomId = 1, qint64 parentTextMessageId = 0,
                        const QString& text = u"text"_s) {
    return TextMessage(textMessageId, 1, roomId, parentTextMessageId, TextMessageType::Regular,
                       TextMarkupType::TextPlain, text, TextMessageProperties(), 1, 1);
}

Ids idsOf(const TextMessageSet& messages) {
    Ids ids;
    for (const TextMessage& message : messages)
        ids.insert(message.textMessageId());
    return ids;
}

// Packs the elements as TextMessageCache stores its summaries: three byte arrays, for unread
// messages, charts and checksums.
QByteArray listOf(const QByteArrayList& elements) {
    ArgList args;
    for (const QByteArray& element : elements)
        args.appendByteArray(element);
    return args.data();
}

// Stands for a disk that fails just when the members of a room are needed. It throws before it
// would touch the table, so it can be built with a null one.
class UnreadableRelations : public UserToRoomRelationCache {
public:
    using UserToRoomRelationCache::UserToRoomRelationCache;

    UserToRoomRelationSet selectUserToRoomRelationsByRoomId(qint64) override {
        throw DataLayerException(u"test"_s, u"disk I/O error"_s);
    }
};

} // namespace

class TextMessageCacheTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test calls this before each test function and each data row. The two plain pointers
    // belong to the fixture and must be set anew whenever it is replaced.
    void init() {
        m_storage = std::make_unique<CacheFixture>();
        CacheFixture::addUsersAndRooms(m_storage->cache.get(), 3);
        // Users 1 and 2 are members of room 1. User 3 exists but is in no room yet.
        for (const qint64 userId : {1, 2})
            m_storage->cache->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({userId, 1, {}});
        m_messages = m_storage->cache->textMessageDao();
        m_table = m_storage->database->textMessageDao();
    }

    void refusesWritesThatDoNotFitTheDatabase() {
        m_messages->insertTextMessage(makeMessage(1));
        LogCapture log;
        // The id is taken, though by a message of another room. The write is logged and skipped
        // without an exception, and the row stays in room 1.
        m_messages->insertTextMessage(makeMessage(1, 2));
        QCOMPARE(log.take(), QStringList(u"TextMessage already exists in database."_s));
        m_messages->updateTextMessage(makeMessage(2));
        m_messages->deleteTextMessageByTextMessageId(2);
        // The list holds the same line twice, once for the update and once for the deletion.
        QCOMPARE(log.take(), QStringList(2, u"TextMessage not found in database."_s));
        QCOMPARE(m_table->findTextMessageByTextMessageId(1).roomId(), 1);
        QCOMPARE(m_table->textMessageCount(), 1);
    }

    // SQLite drops a byte order mark at the beginning of a text.
    void servesWhatTheDatabaseMadeOfAnUpdate() {
        m_messages->insertTextMessage(makeMessage(1));
        // This read puts the old text into memory, where it must not outlive the update.
        QCOMPARE(m_messages->findTextMessageByTextMessageId(1).text(), u"text"_s);
        LogCapture log;
        // The table ends up with a text other than the one given, which the cache reports as a
        // failed update. It must then serve the row as it is stored, not the message it was
        // handed.
        m_messages->updateTextMessage(makeMessage(1, 1, 0, u"\uFEFF\uFEFFnew"_s));
        QCOMPARE(log.take(), QStringList(u"Could not update TextMessage in database."_s));
        QCOMPARE(m_messages->findTextMessageByTextMessageId(1), m_table->findTextMessageByTextMessageId(1));
        QVERIFY(m_messages->findTextMessageByTextMessageId(1).text().endsWith("new"_L1));
    }

    void unreadMessagesOfMembers() {
        // A room without unread messages is missing in the map, and value then gives an empty set.
        const auto unreadIds = [this](qint64 userId, qint64 roomId) {
            return m_messages->unreadTextMessagesSummaryByUserId(userId)
                .roomIdToUnreadTextMessageIdsMap()
                .value(roomId);
        };
        m_messages->insertTextMessage(makeMessage(1));
        QCOMPARE(unreadIds(2, 1), Ids({1}));
        QCOMPARE(unreadIds(3, 1), Ids());

        // Who joins later need not read what was written before.
        m_storage->cache->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({3, 1, {}});
        TextMessage readByOne = makeMessage(2);
        // User 2 has read message 2 before it is inserted, so it must not enter that user's
        // summary, while user 3 still gets it.
        readByOne.mutableProperties().mutableTextMessageReadTimestamps().insert(2, 1);
        m_messages->insertTextMessage(readByOne);
        m_messages->insertTextMessage(makeMessage(3));
        QCOMPARE(unreadIds(2, 1), Ids({1, 3}));
        QCOMPARE(unreadIds(3, 1), Ids({2, 3}));

        // Message 1 was never unread for user 3, and naming it does no harm. Of {2, 3} only 3
        // remains.
        m_messages->setTextMessageReadTimestampsByTextMessageIds({1, 2}, 3, 1);
        QCOMPARE(unreadIds(3, 1), Ids({3}));
        // The result names just the messages that this call has marked, so message 2 is not among
        // them.
        QCOMPARE(m_messages->setReadTimestampsForUnreadTextMessagesInRoom(1, 2, 1), Ids({1, 3}));
        // With its last unread message the room leaves the map too, instead of staying with an
        // empty set.
        QVERIFY(m_messages->unreadTextMessagesSummaryByUserId(2).roomIdToUnreadTextMessageIdsMap().isEmpty());
    }

    void pagesOfComments() {
        // Messages 1 and 2 are at the top level. Message 1 has the comments 3, 5, 6 and 7, message
        // 2 has only 4, which must not show up among the others.
        for (const auto& [textMessageId, parentId] :
             {std::pair(1, 0), {2, 0}, {3, 1}, {4, 2}, {5, 1}, {6, 1}, {7, 1}})
            m_messages->insertTextMessage(makeMessage(textMessageId, 1, parentId));
        const auto next = [this](qint64 roomId, qint64 parentId, qint64 lowerId, int count) {
            return idsOf(m_messages->selectNextTextMessagesInRoom(roomId, parentId, lowerId, count));
        };
        const auto previous = [this](qint64 roomId, qint64 parentId, qint64 upperId, int count) {
            return idsOf(m_messages->selectPreviousTextMessagesInRoom(roomId, parentId, upperId, count));
        };
        // The given id is not part of the page, and the count takes the nearest ones after it: 5
        // and 6. A count of -1 takes all.
        QCOMPARE(next(1, 1, 3, 2), Ids({5, 6}));
        QCOMPARE(next(1, 1, 3, -1), Ids({5, 6, 7}));
        QCOMPARE(next(1, 1, 7, 2), Ids());
        QCOMPARE(next(2, 1, 0, 2), Ids());
        // Going back, the nearest are again taken: 5 and 6 rather than 3 and 5.
        QCOMPARE(previous(1, 1, 7, 2), Ids({5, 6}));
        QCOMPARE(previous(1, 1, 7, -1), Ids({3, 5, 6}));
        QCOMPARE(previous(1, 1, 7, 0), Ids());
        QCOMPARE(previous(1, 1, 3, 2), Ids());
        // The limit need not be an existing message. Below 9 the nearest at the top level is 2.
        QCOMPARE(previous(1, 0, 9, 1), Ids({2}));
    }

    void forgetsAllWhenItCannotFollowAChange() {
        UnreadableRelations relations(nullptr);
        TextMessageCache cache(m_table, &relations, m_storage->cache->roomDao());
        // These two reads make the cache remember that room 1 is empty.
        QVERIFY(cache.textMessageIdToLastModifiedMap(1).isEmpty());
        QVERIFY(cache.discussionChartByRoomId(1).topLevelTextMessageIds().isEmpty());
        // The row reaches the table before the members are asked for, so the insert throws
        // although the message is stored. Memory still says that the room is empty and has to be
        // forgotten, which the next two reads confirm.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, cache.insertTextMessage(makeMessage(1)));
        QCOMPARE(cache.textMessageIdToLastModifiedMap(1).entityIds(), QList<qint64>({1}));
        QCOMPARE(cache.discussionChartByRoomId(1).topLevelTextMessageIds(), Ids({1}));
    }

    void summariesOfAnEarlierRun() {
        m_messages->insertTextMessage(makeMessage(1));
        m_messages->insertTextMessage(makeMessage(2, 1, 1));
        UserToRoomRelationCache relations(m_storage->database->userToRoomRelationDao());
        TextMessageCache earlier(m_table, &relations, nullptr);
        // An unused cache gives three empty elements, not an empty array.
        QCOMPARE(earlier.toByteArray(), QByteArray::fromHex("180000000018000000001800000000"));
        // One summary of each of the three kinds is made, so that each has something to carry
        // over.
        const QByteArray checksum = earlier.textMessageSummaryChecksum(1, 10);
        earlier.unreadTextMessagesSummaryByUserId(2);
        earlier.discussionChartByRoomId(1);

        TextMessageCache later(m_table, &relations, nullptr);
        QVERIFY(later.fromByteArray(earlier.toByteArray()));
        // With the table emptied, the answers below can come only from the bytes taken over.
        m_table->deleteTextMessagesByRoomId(1);
        QCOMPARE(later.textMessageSummaryChecksum(1, 10), checksum);
        QCOMPARE(later.unreadTextMessagesSummaryByUserId(2).unreadTextMessagesByRoomCount(1), 2);
        QCOMPARE(later.discussionChartByRoomId(1).childrenTextMessageIds(1), Ids({2}));
        // Only the three kinds of summary are carried over; messages, modification times and
        // members start empty.
        QCOMPARE(later.toString(),
                 u"TextMessageCache[m_textMessageHash.size()=0, m_textMessageIdToLastModifiedCache.size()=0, "
                 "m_unreadTextMessagesSummaryCache.size()=1, m_textMessageSummaryChecksumCache.size()=1, "
                 "m_userIdsByRoomIdCache.size()=0, m_discussionChartCache.size()=1, "
                 "m_issueChartCache.size()=0]"_s);
    }

    void damagedSummaries_data() {
        QTest::addColumn<QByteArray>("bytes");
        ArgList keyWithoutValue;
        keyWithoutValue.appendInt64(1);
        // A key for room 1 followed by a null array where its chart belongs.
        ArgList roomWithoutChart = keyWithoutValue;
        roomWithoutChart.appendByteArray({});
        // Here the outer pair is complete, but the checksums inside it again consist of a key
        // alone.
        ArgList roomWithDamagedChecksums = keyWithoutValue;
        roomWithDamagedChecksums.appendByteArray(keyWithoutValue.data());
        QTest::newRow("no list") << "damaged"_ba;
        QTest::newRow("only two") << listOf({{}, {}});
        QTest::newRow("null unread summary") << listOf({listOf({{}}), {}, {}});
        QTest::newRow("key without value") << listOf({{}, keyWithoutValue.data(), {}});
        QTest::newRow("null chart") << listOf({{}, roomWithoutChart.data(), {}});
        QTest::newRow("damaged checksums") << listOf({{}, {}, roomWithDamagedChecksums.data()});
    }
    void damagedSummaries() {
        QFETCH(QByteArray, bytes);
        // Null relations and rooms will do, since reading the bytes needs neither.
        TextMessageCache cache(m_table, nullptr, nullptr);
        const LogCapture log;
        QVERIFY(!cache.fromByteArray(bytes));
    }

    void keepsTheRecordsUsedLast() {
        QList<qint64> readIds;
        ExpiringCache<TextMessage> cache(2, [&readIds](qint64 id) {
            readIds.append(id);
            return id > 0 ? makeMessage(id, 1, 0, id == 8 ? QString(10'000, u'x') : QString())
                          : TextMessage();
        });
        // The cache has two places. 1 and 2 are read, 1 is found, and 3 takes the place of 2,
        // which was used longest ago. 1 is found again and 2 must be read once more. A null
        // message isn't remembered, so 0 is read twice.
        for (const qint64 id : {1, 2, 1, 3, 1, 2, 0, 0})
            QCOMPARE(cache.get(id).textMessageId(), id);
        QCOMPARE(readIds, QList<qint64>({1, 2, 3, 2, 0, 0}));

        readIds.clear();
        // Answers with message 7, which nobody asks for, so its presence shows that this function
        // was used.
        const auto readAll = [](const FlatSet<qint64>&) { return TextMessageSet(makeMessage(7)); };
        // 1 is still in memory, so 4 is read singly and joins it.
        QCOMPARE(cache.select<TextMessageSet>({1, 4}, readAll).size(), 2);
        // Three ids are more than the cache has places for. They are all left to readAll, and no
        // single read happens.
        QCOMPARE(cache.select<TextMessageSet>({1, 4, 5}, readAll).list(),
                 QList<TextMessage>({makeMessage(7)}));
        QCOMPARE(readIds, QList<qint64>({4}));

        readIds.clear();
        // 8 is read, then found. It leaves no room beside it, so 1 must be read and drives it out,
        // and the last 8 is read again.
        for (const qint64 id : {8, 8, 1, 8}) // the long one takes the place of two
            cache.get(id);
        QCOMPARE(readIds, QList<qint64>({8, 1, 8}));
    }

private:
    // Owns both the cache and the database that the two pointers below lead into.
    std::unique_ptr<CacheFixture> m_storage;
    // Goes through the cache.
    TextMessageDao* m_messages = nullptr;
    // Goes to the database directly, past the cache.
    TextMessageDao* m_table = nullptr;
};

REGISTER_TEST(TextMessageCacheTest)

#include "TextMessageCacheTest.moc"
