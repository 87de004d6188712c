/*
 * Runs random operations on a storage with a cache and on a plain database, and demands the same
 * result from both. Each operation gets a Draw of random ids and values, and its result or its
 * exception is turned into text, so that one comparison serves all types. Two tests let both sides
 * start alike and apply every write to both; they differ in how reads and large deletions are
 * mixed. The third limits the file size and reopens the storage again and again, and there
 * compares the cache with the very database behind it.
 */
#include "AttachmentDownloadTask.h"
#include "AttachmentSet.h"
#include "AttachmentUploadTask.h"
#include "CacheFixture.h"
#include "DataLayerException.h"
#include "DiscussionChart.h"
#include "EntityIdToLastModifiedMap.h"
#include "FileSizeLimit.h"
#include "IssueChart.h"
#include "IssueFilter.h"
#include "LogCapture.h"
#include "RoomPicture.h"
#include "RoomSet.h"
#include "TestRegistry.h"
#include "TextMessageSet.h"
#include "UnreadTextMessagesSummary.h"
#include "UserPicture.h"
#include "UserSet.h"
#include "UserToRoomRelationSet.h"

#include <QTemporaryDir>

#include <random>

using namespace Qt::StringLiterals;

namespace {

// These are members of these rooms from beginning to end: what a user has not read
// follows later changes of memberships in the database, but not in the cache.
constexpr int memberCount = 3;
// Rooms 4 and 5 start without members, so messages in rooms with and without readers both occur.
constexpr int memberRoomCount = 3;

// What one operation works with; the ids are few, so that operations meet.
struct Draw {
    // The fields are initialised in the order of their declaration and all take from the same
    // generator, so moving, adding or removing one changes every run that follows from the seed.
    explicit Draw(std::mt19937* random)
        : userId(number(random, 1, 6)),
          roomId(number(random, 1, 5)),
          memberId(number(random, 1, memberCount)),
          otherUserId(number(random, memberCount + 1, 6)),
          textMessageId(number(random, 1, 400)),
          attachmentId(number(random, 1, 40)),
          small(number(random, 0, 4)),
          time(number(random, 1, 1'000'000)) {}

    // Both ends are included: 1 and 6 give six possible values.
    static int number(std::mt19937* random, int first, int last) {
        return std::uniform_int_distribution(first, last)(*random);
    }

    qint64 userId;
    qint64 roomId;
    qint64 memberId;
    // Only these users, 4 to 6, join and leave rooms or are deleted, which keeps the users asked
    // about unread messages out of it.
    qint64 otherUserId;
    qint64 textMessageId;
    qint64 attachmentId;
    // Steers several choices at once: the kind of a message, the user name, page sizes and counts.
    int small;
    // Also serves as text, file name and size, so that a repeated write to the same id nearly
    // always changes something that can be seen.
    qint64 time;
};

FlatSet<qint64> someIds(qint64 firstId) {
    // Neighbours and gaps, and often ids that do not exist: from 400 come 400, 401, 407 and 420,
    // while messages end at 400.
    return {firstId, firstId + 1, firstId + 7, firstId + 20};
}

QString userName(qint64 userId, const Draw& draw) {
    // Five names for each user, such as 3-2 for user 3, so that a search also meets names that a
    // user has given up. As the name starts with the user's id, two users can get the same one
    // only through the rare write that combines two ids.
    return u"%1-%2"_s.arg(userId).arg(draw.small);
}

// So few messages that each has some comments.
qint64 parentId(const Draw& draw) {
    // Borrows the range of the attachment ids, 1 to 40, which is a tenth of the message ids. The
    // parent need not exist.
    return draw.attachmentId;
}

TextMessage makeMessage(qint64 textMessageId, const Draw& draw) {
    // The value of small decides the kind: 0 is a top-level issue, 1 an issue that is a comment, 2
    // a regular message already read by one member, 3 a regular comment and 4 a regular message
    // that nobody has read.
    const bool isComment = draw.small % 2 == 1;
    TextMessageProperties properties;
    properties.setIssueAssignees({draw.userId});
    properties.setIssueStatus(draw.time % 2 == 0 ? IssueStatus::ToDo : IssueStatus::Done);
    if (draw.small == 2)
        properties.mutableTextMessageReadTimestamps().insert(draw.memberId, draw.time);
    return TextMessage(textMessageId, draw.userId, draw.roomId, isComment ? parentId(draw) : 0,
                       draw.small < 2 ? TextMessageType::Issue : TextMessageType::Regular,
                       TextMarkupType::TextPlain, QString::number(draw.time), properties, draw.time,
                       draw.time);
}

Attachment makeAttachment(qint64 attachmentId, qint64 textMessageId, const Draw& draw) {
    // Takes the room from the draw and not from the message, so an update can move an attachment
    // to a room other than that of its message.
    return Attachment(attachmentId, textMessageId, draw.roomId, AttachmentState::Initial,
                      QString::number(draw.time), draw.time, "sum"_ba, {}, draw.time, draw.time);
}

QString text(const FlatSet<qint64>& ids) {
    return CsvUtil::toCsv(ids.list(), 10);
}

QString text(std::integral auto value) {
    // Also takes bool, which becomes 0 or 1. The conversion to one type keeps the call of
    // QString::number unambiguous.
    return QString::number(qint64(value));
}

QString text(const QMap<qint64, qint64>& map) {
    // QMap is sorted by key, so keys and values appear in matching order: {2: 7, 5: 9} lists 2 and
    // 5, then 7 and 9.
    return text(FlatSet<qint64>(map.keys())) + u':' + CsvUtil::toCsv(map.values(), 10);
}

QString text(const QMap<qint64, FlatSet<qint64>>& map) {
    QString result;
    for (auto it = map.cbegin(); it != map.cend(); ++it)
        result += text(it.key()) + u':' + text(it.value()) + u' ';
    return result;
}

QString text(const QByteArray& bytes) {
    // Checksums are raw bytes; as hex digits they can be compared and printed without loss.
    return QString::fromLatin1(bytes.toHex());
}

// The top-level ids are left out: in the cache, a comment's parent is one of them even when it is gone.
QString text(const DiscussionChart& chart) {
    return text(chart.topLevelToChildrenMap()) + text(chart.textMessageIdToCreatedUtcMillisMap());
}

QString text(const IssueChart& chart) {
    QString result;
    // These are the two statuses that makeMessage gives. If it gets another one, add it here, or
    // differences in it go unnoticed.
    for (const IssueStatus status : {IssueStatus::ToDo, IssueStatus::Done})
        result += text(chart.issueStatusToIssueIds().value(status)) + u' ';
    return result + text(chart.roomIds()) + u' ' + text(chart.userIds()) + u' ' +
           text(chart.assigneeUserIds());
}

// For types that can describe themselves and have no overload of their own above. A difference is
// noticed only if toString() shows it.
template <class Record>
requires requires(const Record& record) {
    record.toString();
}
QString text(const Record& record) {
    return record.toString();
}

template <class Record>
QString text(const QList<Record>& records) {
    QString result;
    for (const Record& record : records)
        result += text(record);
    return result;
}

template <class Call>
QString answer(Call call) {
    try {
        // Decided at compile time, because the result of a void function cannot be passed to
        // text(). Such calls give an empty string unless they throw.
        if constexpr (!std::is_void_v<std::invoke_result_t<Call>>)
            return text(call());
        call();
        return QString();
    } catch (const DataLayerException& exception) {
        return exception.toString();
    }
}

struct Operation {
    const char* name;
    // A plain function pointer, so the lambda in the macro may capture nothing; storage and draw
    // come as arguments, which lets the same operation run on either side.
    QString (*run)(const Storage& storage, const Draw& draw);
};

// With its own text as its name, for the report of a difference.
#define OPERATION(...)                                                                                       \
    Operation {                                                                                              \
#__VA_ARGS__, []([[maybe_unused]] const Storage& storage,                                            \
                         [[maybe_unused]] const Draw& draw) { return answer([&] { return __VA_ARGS__; }); }  \
    }

// Ids in any order, of which some are taken.
qint64 shuffled(qint64 nextId, qint64 count) {
    // As 37 has no common factor with 400 or 40, consecutive numbers reach every id from 1 to
    // count before one repeats. With 400, the number 11 gives 407 % 400 + 1 = 8, and 12 gives 45.
    return nextId * 37 % count + 1;
}

void insertMessages(const Storage& storage, const Draw& draw) {
    TextMessageDao* messages = storage.textMessageDao();
    for (int i = 0; i < 10; ++i) {
        // The number comes from the storage itself, so the cache and the database must count
        // alike, or their contents drift apart and later reads differ.
        const qint64 textMessageId = shuffled(messages->nextTextMessageId(), 400);
        // Taken ids are skipped, so fewer than ten messages may be added. Those added differ only
        // in their ids, since they share one draw.
        if (messages->findTextMessageByTextMessageId(textMessageId).isNull())
            messages->insertTextMessage(makeMessage(textMessageId, draw));
    }
}

void insertAttachments(const Storage& storage, const Draw& draw) {
    AttachmentDao* attachments = storage.attachmentDao();
    // Up to three existing top-level messages of the drawn room, as the parent is 0. This way
    // message and room of a new attachment fit together; if nothing is found, nothing is inserted.
    for (const TextMessage& message :
         storage.textMessageDao()->selectNextTextMessagesInRoom(draw.roomId, 0, draw.textMessageId, 3)) {
        const qint64 attachmentId = shuffled(attachments->nextAttachmentId(), 40);
        if (attachments->findAttachmentByAttachmentId(attachmentId).isNull())
            attachments->insertAttachment(makeAttachment(attachmentId, message.textMessageId(), draw));
    }
}

// An entry that stands here twice is picked twice as often; messages are inserted so often because
// the deletions and nearly all reads need some to work on. Changes of memberships must keep to
// draw.otherUserId.
const Operation writes[] = {
    OPERATION(storage.userDao()->insertOrReplaceUser(
        CacheFixture::makeUser(draw.userId, userName(draw.userId, draw), draw.small == 0))),
    OPERATION(storage.userPictureDao()->insertOrReplaceUserPicture(
        UserPicture(draw.memberId, "png"_ba, {}, 1, draw.time))),
    OPERATION(storage.userPictureDao()->deleteUserPictureByUserId(draw.memberId)),
    OPERATION(storage.roomPictureDao()->insertOrReplaceRoomPicture(
        RoomPicture(draw.roomId, "png"_ba, {}, 1, draw.time))),
    OPERATION(storage.roomPictureDao()->deleteRoomPictureByRoomId(draw.roomId)),
    OPERATION(storage.roomDao()->insertOrReplaceRoom(
        CacheFixture::makeRoom(draw.roomId, QString::number(draw.time)))),
    OPERATION(storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation(
        {draw.otherUserId, draw.roomId, {}})),
    OPERATION(storage.userToRoomRelationDao()->deleteUserToRoomRelationByUserIdAndRoomId(draw.otherUserId,
                                                                                         draw.roomId)),
    OPERATION(insertMessages(storage, draw)),
    OPERATION(insertMessages(storage, draw)),
    OPERATION(storage.textMessageDao()->updateTextMessage(makeMessage(draw.textMessageId, draw))),
    OPERATION(storage.textMessageDao()->deleteTextMessageByTextMessageId(draw.textMessageId)),
    OPERATION(storage.textMessageDao()->setTextMessageReadTimestampsByTextMessageIds(
        someIds(draw.textMessageId), draw.memberId, draw.time)),
    OPERATION(storage.textMessageDao()->setReadTimestampsForUnreadTextMessagesInRoom(
        draw.roomId, draw.memberId, draw.time)),
    OPERATION(insertAttachments(storage, draw)),
    OPERATION(storage.attachmentDao()->updateAttachment(
        makeAttachment(draw.attachmentId, draw.textMessageId, draw))),
    OPERATION(storage.attachmentDao()->deleteAttachmentByAttachmentId(draw.attachmentId)),
    OPERATION(storage.attachmentDao()->deleteAttachmentsByTextMessageId(draw.textMessageId)),
    OPERATION(storage.attachmentUploadTaskDao()->insertOrReplaceAttachmentUploadTask(
        {draw.attachmentId, QString::number(draw.time), AttachmentUploadTaskState::Active})),
    OPERATION(storage.attachmentUploadTaskDao()->deleteAttachmentUploadTaskByAttachmentId(draw.attachmentId)),
    OPERATION(storage.attachmentDownloadTaskDao()->insertOrReplaceAttachmentDownloadTask(
        {draw.attachmentId, QString::number(draw.time), AttachmentDownloadTaskState::Active})),
    OPERATION(
        storage.attachmentDownloadTaskDao()->deleteAttachmentDownloadTaskByAttachmentId(draw.attachmentId)),
};

// Limits are asked on purpose: page sizes start at 0, and counts of small - 1 run from -1 to 3.
// What a user has not read is asked only for draw.memberId, whose memberships stay the same.
const Operation reads[] = {
    OPERATION(storage.userDao()->findUserByUserId(draw.userId)),
    OPERATION(storage.userDao()->findUserByUserName(userName(draw.userId, draw))),
    OPERATION(storage.userDao()->selectAllUsers()),
    OPERATION(storage.userDao()->selectUsersByAdminRole(draw.small == 0)),
    OPERATION(storage.userPictureDao()->usersPicturesChecksumByUsersIds(someIds(draw.memberId))),
    OPERATION(storage.userPictureDao()->userPictureLastModifiedUtcMillisByUserId(draw.userId)),
    OPERATION(storage.userPictureDao()->userPictureCount()),
    OPERATION(storage.roomPictureDao()->roomPicturesChecksumByRoomIds(someIds(draw.roomId))),
    OPERATION(storage.roomPictureDao()->roomPictureLastModifiedUtcMillisByRoomId(draw.roomId)),
    OPERATION(storage.roomPictureDao()->roomPictureCount()),
    OPERATION(storage.roomDao()->findRoomByRoomId(draw.roomId)),
    OPERATION(storage.roomDao()->selectAllRooms()),
    OPERATION(storage.userToRoomRelationDao()->selectUserToRoomRelationsByUserId(draw.userId)),
    OPERATION(storage.userToRoomRelationDao()->selectUserToRoomRelationsByRoomId(draw.roomId)),
    OPERATION(storage.userToRoomRelationDao()->selectUserToRoomRelationsByRoomIds(someIds(draw.roomId))),
    OPERATION(storage.userToRoomRelationDao()->selectAllUserToRoomRelations()),
    OPERATION(storage.userToRoomRelationDao()
                  ->findUserToRoomRelationByUserIdAndRoomId(draw.userId, draw.roomId)
                  .isNull()),
    OPERATION(storage.userToRoomRelationDao()->userIdsByMutualRooms(draw.memberId)),
    OPERATION(storage.textMessageDao()->findTextMessageByTextMessageId(draw.textMessageId)),
    OPERATION(storage.textMessageDao()->issueChart(
        IssueFilter({}, draw.small == 0 ? FlatSet<qint64>() : someIds(draw.roomId), {}, {}, {}, {}, false))),
    OPERATION(storage.textMessageDao()->selectTextMessagesByTextMessageIds(someIds(draw.textMessageId))),
    OPERATION(storage.textMessageDao()->textMessageIdToLastModifiedMap(draw.roomId)),
    OPERATION(storage.textMessageDao()->textMessageIdToLastModifiedMap(
        draw.roomId, EntityIdRange(draw.textMessageId, draw.textMessageId + 50))),
    OPERATION(storage.textMessageDao()->textMessageSummaryChecksum(draw.roomId, draw.small)),
    OPERATION(storage.textMessageDao()
                  ->unreadTextMessagesSummaryByUserId(draw.memberId)
                  .roomIdToUnreadTextMessageIdsMap()),
    OPERATION(storage.textMessageDao()->selectUserIdsWhoCreatedTextMessagesInRoom(draw.roomId)),
    OPERATION(storage.textMessageDao()->discussionChartByRoomId(draw.roomId)),
    OPERATION(storage.textMessageDao()->selectPreviousTextMessagesInRoom(draw.roomId, parentId(draw),
                                                                         draw.textMessageId, draw.small - 1)),
    OPERATION(storage.textMessageDao()->selectNextTextMessagesInRoom(draw.roomId, parentId(draw),
                                                                     draw.textMessageId, draw.small - 1)),
    OPERATION(storage.textMessageDao()->textMessageCount()),
    OPERATION(storage.attachmentDao()->findAttachmentByAttachmentId(draw.attachmentId)),
    OPERATION(storage.attachmentDao()->selectAttachmentsByTextMessageId(draw.textMessageId).list()),
    OPERATION(storage.attachmentDao()->selectAttachmentsByAttachmentIds(someIds(draw.attachmentId)).list()),
    OPERATION(storage.attachmentDao()->attachmentIdToLastModifiedMap(draw.roomId)),
    OPERATION(storage.attachmentDao()->attachmentIdsByUserId(draw.userId)),
    OPERATION(storage.attachmentDao()->attachmentSummaryChecksum(draw.roomId, draw.small)),
    OPERATION(storage.attachmentUploadTaskDao()->findAttachmentUploadTaskByAttachmentId(draw.attachmentId)),
    OPERATION(storage.attachmentDownloadTaskDao()->selectAllAttachmentDownloadTasks()),
};

// As the engine does it: the database refuses to delete messages that still have attachments.
void deleteContentOfRoom(const Storage& storage, const Draw& draw) {
    storage.attachmentDao()->deleteAttachmentsByRoomId(draw.roomId);
    storage.textMessageDao()->deleteTextMessagesByRoomId(draw.roomId);
}

void deleteContentOfUser(const Storage& storage, const Draw& draw) {
    storage.attachmentDao()->deleteAttachmentsByUserId(draw.userId);
    storage.textMessageDao()->deleteTextMessagesByUserId(draw.userId);
}

// Kept apart from the other writes, so that afterDeletions can choose the moment and look at all
// answers before and after.
const Operation deletions[] = {
    OPERATION(deleteContentOfRoom(storage, draw)),
    OPERATION(deleteContentOfUser(storage, draw)),
};

// These leave little behind, or make a cache forget everything.
const Operation rareWrites[] = {
    OPERATION(storage.userDao()->insertOrReplaceUser(
        CacheFixture::makeUser(draw.otherUserId, userName(draw.userId, draw)))),
    OPERATION(storage.textMessageDao()->deleteTextMessagesByUserId(draw.userId)),
    OPERATION(storage.textMessageDao()->deleteTextMessagesByRoomId(draw.roomId)),
    OPERATION(storage.textMessageDao()->deleteTextMessagesByRoomIdAndTextMessageIdRange(
        draw.roomId, EntityIdRange(draw.textMessageId, draw.textMessageId + 50))),
    OPERATION(storage.attachmentDao()->deleteAttachmentsByRoomId(draw.roomId)),
    OPERATION(storage.attachmentDao()->deleteAttachmentsByUserId(draw.userId)),
    OPERATION(storage.roomDao()->deleteRoomByRoomId(draw.roomId)),
    OPERATION(storage.userDao()->deleteUserByUserId(draw.otherUserId)),
};

// The size is deduced from the array, so an operation can be added to a list without changing a
// number. As both ends of the range are included, the last index is count - 1.
template <size_t count>
const Operation& pick(const Operation (&choices)[count], std::mt19937* random) {
    return choices[size_t(Draw::number(random, 0, count - 1))];
}

void addMembers(const Storage* storage) {
    // Creates users 1 to 5, while draws go up to 6: user 6 is unknown until a write inserts it, so
    // reads also meet a missing user.
    CacheFixture::addUsersAndRooms(storage, 5);
    for (int userId = 1; userId <= memberCount; ++userId) {
        for (int roomId = 1; roomId <= memberRoomCount; ++roomId)
            storage->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({userId, roomId, {}});
    }
}

const Operation& pickWrite(int step, std::mt19937* random) {
    // In ofCacheAndDatabase about a third of the steps write, so some 50 of the 150 multiples of
    // 200 become rare writes. In afterFullDisksAndRestarts every step writes, which makes three:
    // at 0, 200 and 400.
    return step % 200 == 0 ? pick(rareWrites, random) : pick(writes, random);
}

} // namespace

// The cache must never tell anything else than the database would.
class SameAnswersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void ofCacheAndDatabase() {
        const LogCapture log;
        const CacheFixture cached;
        const TestStorage plain;
        addMembers(cached.cache.get());
        addMembers(&plain);

        // The fixed seed makes a failure repeatable with the same build. Another compiler or
        // standard library may give another sequence, because the order in which arguments are
        // evaluated and the method of the distribution are left open.
        std::mt19937 random(1);
        for (int step = 0; step < 30'000 && !QTest::currentTestFailed(); ++step) {
            // One step in three writes, so the caches are asked between changes and have something
            // to correct.
            const bool isWrite = Draw::number(&random, 0, 2) == 0;
            compare(isWrite ? pickWrite(step, &random) : pick(reads, &random), Draw(&random), plain,
                    *cached.cache);
        }
    }

    // Each time all caches know all rooms and users, and must forget the right ones.
    void afterDeletions() {
        const LogCapture log;
        const CacheFixture cached;
        const TestStorage plain;
        addMembers(cached.cache.get());
        addMembers(&plain);

        std::mt19937 random(1);
        // Every read with ten different draws. Before a deletion this fills the caches, and after
        // it shows whether they still tell of what is gone.
        const auto compareAll = [&] {
            for (const Operation& read : reads) {
                for (int i = 0; i < 10 && !QTest::currentTestFailed(); ++i)
                    compare(read, Draw(&random), plain, *cached.cache);
            }
        };
        for (int round = 0; round < 15 && !QTest::currentTestFailed(); ++round) {
            // New content for each round, as the deletion of the round before took away that of a
            // whole room or user.
            for (int i = 0; i < 30; ++i)
                compare(pick(writes, &random), Draw(&random), plain, *cached.cache);
            compareAll();
            compare(pick(deletions, &random), Draw(&random), plain, *cached.cache);
            compareAll();
        }
    }

    // Here a write may be lost, so a second database could not be expected to hold the same. The
    // cache is compared with its own database instead: whatever was kept or lost, both must tell
    // the same.
    void afterFullDisksAndRestarts() {
        const LogCapture log;
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        // In a file and not in memory, since the size must be limited and the content must survive
        // the restarts.
        auto* database = new StorageImpl(path, nullptr);
        std::unique_ptr<StorageCache> cache(StorageCache::createImpl(database, nullptr));
        addMembers(cache.get());
        QCoreApplication::processEvents();

        int lostTransactionCount = 0;
        std::mt19937 random(1);
        for (int step = 0; step < 500 && !QTest::currentTestFailed(); ++step) {
            {
                // Between 1 and 200 percent of the present size: for a file of 40,000 bytes and a
                // draw of 50 the limit is 20,000, below what is already there, while 200 leaves
                // room to grow. It belongs to the inner block, so it has ended before the storage
                // is opened again and the reads are compared.
                const FileSizeLimit limit(QFileInfo(path).size() * Draw::number(&random, 1, 200) / 100);
                // The result is dropped, because a write may fail here; what counts is that the
                // reads below agree.
                pickWrite(step, &random).run(*cache, Draw(&random));
                // Events are handled in one step of three and still under the limit, so whatever
                // waits in the event loop can gather over several steps and then meet a full disk.
                if (step % 3 == 0)
                    QCoreApplication::processEvents();
                if (step % 50 == 0) {
                    // Taken before the restart, because the count belongs to this database object
                    // and the next one has its own. What is lost after the last restart, at step
                    // 450, is not added.
                    lostTransactionCount += database->lostTransactionCount();
                    // Closed while the limit still holds, so anything written on closing can fail
                    // as well.
                    cache.reset();
                }
            }
            if (!cache) {
                database = new StorageImpl(path, nullptr);
                // Starts from the same file with a new cache, so the reads that follow also test
                // what a cache takes over from an earlier run.
                cache.reset(StorageCache::createImpl(database, nullptr));
            }
            for (int i = 0; i < 10; ++i)
                compare(pick(reads, &random), Draw(&random), *database, *cache);
        }
        // Makes sure that the limits did their work: without lost transactions the comparisons
        // above would pass and prove nothing.
        QVERIFY(lostTransactionCount > 50);
    }

private:
    static void compare(const Operation& operation, const Draw& draw, const Storage& database,
                        const Storage& cache) {
        // In the first two tests these are separate databases, so a write has to run on both to
        // keep them alike. In the third, the cache stands in front of this same database, so only
        // reads may be passed.
        const QString expected = operation.run(database, draw);
        const QString actual = operation.run(cache, draw);
        // QFAIL returns from this function only, not from the test, which is why the loops ask
        // currentTestFailed() to stop after the first difference.
        if (actual != expected)
            QFAIL(qPrintable(u"%1\nin the database: %2\nin the cache:    %3"_s.arg(
                QString::fromLatin1(operation.name), expected, actual)));
    }
};

REGISTER_TEST(SameAnswersTest)

#include "SameAnswersTest.moc"
