/*
 * Checks the queries behind TextMessageDao on a StorageImpl held in memory. Each test builds its
 * own StorageWithRooms, which supplies the users and rooms that messages must refer to. It then
 * adds messages whose times are computed from their ids, so that expected values can be worked out
 * by hand. Results are mostly compared as sets of ids, which leaves the order of rows unchecked.
 */
#include "DataLayerException.h"
#include "DiscussionChart.h"
#include "EntityIdToLastModifiedMap.h"
#include "IssueChart.h"
#include "IssueFilter.h"
#include "Room.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "TextMessageSet.h"
#include "TimeRange.h"
#include "UnreadTextMessagesSummary.h"
#include "User.h"
#include "UserToRoomRelation.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;

namespace {

using Ids = FlatSet<qint64>;

constexpr qint64 ann = 1;
constexpr qint64 bob = 2;

// Says where a message stands and who wrote it. Fields left out keep their defaults: {2} is a
// top-level message by Ann in room 2, and {1, 9, bob} is Bob's comment on message 9 in room 1.
struct Place {
    qint64 roomId = 1;
    // Zero stands for no parent, that is, a top-level message.
    qint64 parentTextMessageId = 0;
    qint64 userId = ann;
};

// The creation time is 10 times the id and the time of the last change 20 times, so message 3 has
// 30 and 60. The expected maps, checksums and time ranges below rest on these factors.
TextMessage makeMessage(qint64 textMessageId, const Place& place = {}) {
    return TextMessage(textMessageId, place.userId, place.roomId, place.parentTextMessageId,
                       TextMessageType::Regular, TextMarkupType::TextPlain, u"text"_s,
                       TextMessageProperties(), 10 * textMessageId, 20 * textMessageId);
}

// Always a top-level message by Ann. Status and assignees are set in the properties, which is
// where the issue chart's figures come from.
TextMessage makeIssue(qint64 textMessageId, qint64 roomId, const IssueStatus& status, const Ids& assignees) {
    TextMessage message = makeMessage(textMessageId, {roomId});
    message.setTextMessageType(TextMessageType::Issue);
    message.mutableProperties().setIssueStatus(status);
    message.mutableProperties().setIssueAssignees(assignees);
    return message;
}

// Drops order and content, so a test that uses it proves only which messages were selected.
Ids idsOf(const TextMessageSet& messages) {
    Ids ids;
    for (const TextMessage& message : messages)
        ids.insert(message.textMessageId());
    return ids;
}

// Two users and the rooms 1 to 3; only Ann is a member of the first two.
class StorageWithRooms {
public:
    // Users and rooms go in first, because rows that refer to them are refused otherwise.
    StorageWithRooms() {
        for (const qint64 userId : {ann, bob})
            m_storage.userDao()->insertOrReplaceUser(User(userId, QString::number(userId), u""_s,
                                                          UserStatus::Active, false, UserProperties(), 1, 1));
        for (const qint64 roomId : {1, 2, 3})
            m_storage.roomDao()->insertOrReplaceRoom(
                Room(roomId, RoomType::Public, u"room"_s, RoomProperties(), 1, 1));
        for (const qint64 roomId : {1, 2})
            m_storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({ann, roomId, {}});
    }

    // Leads straight to the DAO, so messages->... calls the code under test while
    // messages.insert() is the helper below.
    TextMessageDao* operator->() const { return m_storage.textMessageDao(); }

    void insert(const QList<qint64>& textMessageIds, const Place& place = {}) const {
        for (const qint64 textMessageId : textMessageIds)
            m_storage.textMessageDao()->insertTextMessage(makeMessage(textMessageId, place));
    }

private:
    // The database lives only as long as this object, so no test sees the rows of another.
    StorageImpl m_storage{u":memory:"_s, nullptr};
};

} // namespace

class TextMessageTableTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void messagesComeBackAsStored() {
        const StorageWithRooms messages;
        QCOMPARE(messages->nextTextMessageId(), 1);
        TextMessageProperties properties;
        properties.setLastEditedUtcMillis(5);
        // The fields differ from those of "changed" below, and the text has letters beyond ASCII
        // and a character that takes two UTF-16 units. Parent 3 does not exist and Bob is no
        // member of room 2, and the insert is accepted all the same.
        const TextMessage stored(7, bob, 2, 3, TextMessageType::Meeting, TextMarkupType::TextHtml,
                                 u"Zażółć \U0001F600"_s, properties, 100, 200);
        messages->insertTextMessage(stored);
        QVERIFY(messages->findTextMessageByTextMessageId(7) == stored);
        QVERIFY(messages->findTextMessageByTextMessageId(8).isNull());
        // An insert does not replace: an id already in use is refused.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, messages->insertTextMessage(stored));
        // Room 99 does not exist.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, messages.insert({9}, {99}));

        // Everything but the id is different, so a column forgotten by the update would show.
        const TextMessage changed(7, ann, 1, 0, TextMessageType::Regular, TextMarkupType::TextPlain, u"new"_s,
                                  TextMessageProperties(), 101, 201);
        messages->updateTextMessage(changed);
        QVERIFY(messages->findTextMessageByTextMessageId(7) == changed);
        // Updating an unknown id neither throws nor adds a row, as the count proves.
        messages->updateTextMessage(makeMessage(8));
        QCOMPARE(messages->textMessageCount(), 1);
    }

    void paging() {
        const StorageWithRooms messages;
        messages.insert({1, 2, 3, 4, 5, 6, 7, 8, 9});
        // Comments on message 9. They have higher ids than the top-level messages and would spoil
        // the pages below if they were mixed in.
        messages.insert({10, 11, 12}, {1, 9, bob});
        messages.insert({13}, {2});

        // The second argument is a lower bound that is itself left out, not a parent: comments and
        // top-level messages come together here. With 10 as the bound only 11 and 12 remain,
        // although four were asked for.
        QCOMPARE(idsOf(messages->selectLatestTextMessagesInRoom(1, 0, 4)), Ids({9, 10, 11, 12}));
        QCOMPARE(idsOf(messages->selectLatestTextMessagesInRoom(1, 10, 4)), Ids({11, 12}));
        // Here the second argument is the parent, and 0 asks for top-level messages only. The page
        // holds the three ids nearest below 8, without 8 itself.
        QCOMPARE(idsOf(messages->selectPreviousTextMessagesInRoom(1, 0, 8, 3)), Ids({5, 6, 7}));
        QCOMPARE(idsOf(messages->selectPreviousTextMessagesInRoom(1, 9, 12, 5)), Ids({10, 11}));
        QCOMPARE(idsOf(messages->selectNextTextMessagesInRoom(1, 0, 2, 2)), Ids({3, 4}));
        // A limit of -1 means no limit. The comments 10 to 12 stay out because the parent is 0.
        QCOMPARE(idsOf(messages->selectNextTextMessagesInRoom(1, 0, 7, -1)), Ids({8, 9}));

        // The newest message in the room is comment 12, which does not count here but does count
        // in the search by user below.
        QCOMPARE(messages->lastTopLevelTextMessageInRoom(1).textMessageId(), 9);
        QCOMPARE(messages->lastTextMessageByUserIdAndRoomId(bob, 1).textMessageId(), 12);
        QVERIFY(messages->lastTextMessageByUserIdAndRoomId(bob, 2).isNull());
    }

    void selections() {
        const StorageWithRooms messages;
        messages.insert({1, 2});
        messages.insert({3}, {2, 0, bob});
        messages->insertTextMessage(makeIssue(4, 2, IssueStatus::ToDo, {}));

        QCOMPARE(messages->selectAllTextMessageIds(), Ids({1, 2, 3, 4}));
        QCOMPARE(messages->selectTextMessageIdsByUserId(bob), Ids({3}));
        QCOMPARE(messages->selectTextMessageIdsByUserIdAndRoomId(ann, 2), Ids({4}));
        // The unknown id 9 is passed over without an error.
        QCOMPARE(idsOf(messages->selectTextMessagesByTextMessageIds({2, 4, 9})), Ids({2, 4}));
        // An empty set of ids selects nothing, not everything.
        QVERIFY(messages->selectTextMessagesByTextMessageIds({}).isEmpty());
        QCOMPARE(
            idsOf(messages->selectTextMessagesByRoomIdsAndTextMessageType({1, 2}, TextMessageType::Issue)),
            Ids({4}));
        // Authors are taken from the messages and not from the membership, as Bob is no member of
        // room 2.
        QCOMPARE(messages->selectUserIdsWhoCreatedTextMessagesInRoom(2), Ids({ann, bob}));
    }

    void deletions() {
        const StorageWithRooms messages;
        messages.insert({1, 2, 3, 4});
        messages.insert({5}, {1, 1});
        messages.insert({6, 7}, {2, 0, bob});
        messages.insert({8}, {3});

        // Comments go by their own ids, wherever their parents stand.
        messages->deleteTextMessagesByRoomIdAndTextMessageIdRange(1, EntityIdRange(3, 6));
        // Comment 5 is gone though its parent 1 is still there. Message 6, named as the upper end
        // of the range, stands in room 2 and stays.
        QCOMPARE(messages->selectAllTextMessageIds(), Ids({1, 2, 6, 7, 8}));
        messages->deleteTextMessageByTextMessageId(2);
        messages->deleteTextMessagesByUserId(bob);
        QCOMPARE(messages->selectAllTextMessageIds(), Ids({1, 8}));
        messages->deleteTextMessagesByRoomId(3);
        QCOMPARE(messages->selectAllTextMessageIds(), Ids({1}));
    }

    void lastModifiedMapAndChecksum() {
        const StorageWithRooms messages;
        messages.insert({1, 2, 3});
        messages.insert({4}, {2});
        QCOMPARE(messages->textMessageIdToLastModifiedMap(1),
                 EntityIdToLastModifiedMap({{1, 20}, {2, 40}, {3, 60}}));
        // Message 4 is named by the range but belongs to room 2.
        QCOMPARE(messages->textMessageIdToLastModifiedMap(1, EntityIdRange(2, 4)),
                 EntityIdToLastModifiedMap({{2, 40}, {3, 60}}));

        const auto sha1 = [](const QByteArray& bytes) {
            return QCryptographicHash::hash(bytes, QCryptographicHash::Sha1);
        };
        // Each message adds its id and the time of its last change, both as 8 bytes with the
        // lowest byte first: 0x14 is 20 for message 1, and 0x28 is 40 for message 2.
        const auto firstPage = sha1(QByteArray::fromHex("0100000000000000"
                                                        "1400000000000000"
                                                        "0200000000000000"
                                                        "2800000000000000"));
        const auto secondPage = sha1(QByteArray::fromHex("0300000000000000"
                                                         "3c00000000000000"));
        // With two messages to a page, 1 and 2 are hashed together and 3 alone. The result is the
        // hash of the page hashes set end to end, so another page size gives another checksum for
        // the same messages.
        QCOMPARE(messages->textMessageSummaryChecksum(1, 2), sha1(firstPage + secondPage));
        // Room 3 has no messages and so no pages, which leaves the hash of no bytes.
        QCOMPARE(messages->textMessageSummaryChecksum(3, 2), sha1(QByteArray()));
    }

    void unreadMessagesAndReadTimes() {
        const StorageWithRooms messages;
        messages.insert({1, 2, 4});
        messages.insert({3}, {2, 0, bob});
        messages.insert({5}, {3}); // Ann is no member there.
        const auto unreadByAnn = [&messages] {
            return messages->unreadTextMessagesSummaryByUserId(ann).roomIdToUnreadTextMessageIdsMap();
        };
        using Unread = QMap<qint64, Ids>;
        // Ann's own messages count as unread too, until a read time is set for her.
        QCOMPARE(unreadByAnn(), Unread({{1, {1, 2, 4}}, {2, {3}}}));
        // Now Ann's rooms are a small part of the table, which is read in another way.
        messages.insert({1000}, {3});
        // One row is enough for that because of its high id, though the table has just six. Both
        // ways of reading must give the same answer.
        QCOMPARE(unreadByAnn(), Unread({{1, {1, 2, 4}}, {2, {3}}}));

        // Taken before any read time is set, for the comparison further down.
        const QByteArray checksum = messages->textMessageSummaryChecksum(1, 10);
        // The unknown id 99 is ignored.
        messages->setTextMessageReadTimestampsByTextMessageIds({2, 3, 99}, ann, 777);
        QCOMPARE(unreadByAnn(), Unread({{1, {1, 4}}}));
        // Returns the ids it has just marked, so 2 is missing, and a second call returns none.
        QCOMPARE(messages->setReadTimestampsForUnreadTextMessagesInRoom(1, ann, 888), Ids({1, 4}));
        QCOMPARE(messages->setReadTimestampsForUnreadTextMessagesInRoom(1, ann, 999), Ids());
        QCOMPARE(unreadByAnn(), Unread());
        // Read times do not count as a change to a message, so the checksum stays the same.
        QCOMPARE(messages->textMessageSummaryChecksum(1, 10), checksum);

        // Bob's time is added beside Ann's 777 and does not replace it.
        messages->setTextMessageReadTimestampsByTextMessageIds({2}, bob, 1);
        const TextMessageProperties properties = messages->findTextMessageByTextMessageId(2).properties();
        QCOMPARE(properties.textMessageReadTimestamps().toString(),
                 u"TextMessageReadTimestamps[1:777, 2:1]"_s);
    }

    void discussionChart() {
        const StorageWithRooms messages;
        messages.insert({1, 2});
        messages.insert({3, 5}, {1, 1});
        // Its parent is in room 1 but the comment itself is in room 2, so it must not appear in
        // the chart of room 1.
        messages.insert({4}, {2, 1});
        const DiscussionChart chart = messages->discussionChartByRoomId(1);
        QCOMPARE(chart.roomId(), 1);
        QCOMPARE(chart.topLevelTextMessageIds(), Ids({1, 2}));
        // Message 2 has no comments and therefore no entry, not an empty one.
        QCOMPARE(chart.topLevelToChildrenMap(), (QMap<qint64, Ids>({{1, {3, 5}}})));
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap(),
                 (QMap<qint64, qint64>({{1, 10}, {2, 20}, {3, 30}, {5, 50}})));
    }

    void issueChart() {
        const StorageWithRooms messages;
        messages.insert({1});
        messages->insertTextMessage(makeIssue(2, 1, IssueStatus::ToDo, {bob}));
        messages->insertTextMessage(makeIssue(3, 2, IssueStatus::ToDo, {}));
        messages->insertTextMessage(makeIssue(4, 2, IssueStatus::Done, {ann, bob}));
        // An empty set in the filter means no restriction, not no match.
        const auto chartOf = [&messages](const Ids& roomIds, const FlatSet<IssueStatus>& statuses) {
            return messages->issueChart(IssueFilter({}, roomIds, {}, {}, statuses, {}, false));
        };

        const IssueChart all = chartOf({}, {});
        // Message 1 is in none of the lists because it is no issue.
        QCOMPARE(all.issueStatusToIssueIds(),
                 (QHash<IssueStatus, Ids>({{IssueStatus::ToDo, {2, 3}}, {IssueStatus::Done, {4}}})));
        QCOMPARE(all.roomIds(), Ids({1, 2}));
        // Bob is only an assignee; makeIssue() makes Ann the author of each issue.
        QCOMPARE(all.userIds(), Ids({ann}));
        QCOMPARE(all.assigneeUserIds(), Ids({ann, bob}));

        // Issue 3 has the right status but the wrong room, and issue 4 fits in neither.
        const IssueChart some = chartOf({1, 3}, {IssueStatus::ToDo});
        QCOMPARE(some.issueStatusToIssueIds(), (QHash<IssueStatus, Ids>({{IssueStatus::ToDo, {2}}})));
        // Lists the rooms of the issues found, not those of the filter, so room 3 is missing.
        QCOMPARE(some.roomIds(), Ids({1}));
    }

    void idRangeOfATimeSpan() {
        const StorageWithRooms messages;
        messages.insert({2, 3, 4, 6});
        // Comments created at 10 and 50. They fall into some of the time spans below but must not
        // move the ends of the range.
        messages.insert({1, 5}, {1, 2});
        using Range = std::pair<qint64, qint64>;
        const auto rangeOf = [&messages](qint64 fromUtcMillis, qint64 toUtcMillis) {
            const EntityIdRange range = messages->topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(
                1, TimeRange(fromUtcMillis, toUtcMillis));
            // A null range becomes the pair (0, 0), which no real message can give, since ids
            // start at 1.
            return range.isNull() ? Range() : Range(range.fromEntityId(), range.toEntityId());
        };
        // The upper end is the last id found and not one past it.
        QCOMPARE(rangeOf(0, 100), (Range(2, 6)));
        // The start of the span belongs to it and the end does not: message 3 at 30 is in, message
        // 6 at 60 is out. Comment 5 at 50 is passed over, so the range ends with 4.
        QCOMPARE(rangeOf(30, 60), (Range(3, 4)));
        QCOMPARE(rangeOf(61, 100), (Range()));
        // Message 2 was created at 20, just at the excluded end, and comment 1 at 10 does not
        // count.
        QCOMPARE(rangeOf(0, 20), (Range()));
    }
};

REGISTER_TEST(TextMessageTableTest)

#include "TextMessageTableTest.moc"
