/*
 * Checks how attachments and their upload and download tasks are stored, on an in-memory database
 * that each test creates anew. StorageWithMessages prepares the users, rooms and messages that
 * attachments refer to, and makeAttachment supplies attachments whose fields follow from their
 * ids. The tests then go through the DAOs of the storage and expect a DataLayerException where a
 * write would break a primary or foreign key.
 */
#include "AttachmentDownloadTask.h"
#include "AttachmentSet.h"
#include "AttachmentUploadTask.h"
#include "DataLayerException.h"
#include "EntityIdToLastModifiedMap.h"
#include "Room.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "User.h"

using namespace Qt::StringLiterals;

namespace {

using Ids = FlatSet<qint64>;

// The values are chosen to be awkward: a file name outside ASCII, a number that does not fit into
// 32 bits, and bytes that start with a zero, where a C string would end. The last argument depends
// on the id, so attachment 3 was last modified at 60. The room is 1 unless given.
Attachment makeAttachment(qint64 attachmentId, qint64 textMessageId, qint64 roomId = 1) {
    AttachmentProperties properties;
    properties.setHasThumbnail(true);
    return Attachment(attachmentId, textMessageId, roomId, AttachmentState::Initial, u"żaba.txt"_s,
                      5'000'000'000, QByteArray::fromHex("00ff"), properties, 10, 20 * attachmentId);
}

// The users 1 and 2 have written the message of the same number in the room of the same number.
class StorageWithMessages : public StorageImpl {
public:
    // The database lives in memory and goes away with the object, so the tests cannot see each
    // other's rows.
    StorageWithMessages() : StorageImpl(u":memory:"_s, nullptr) {
        // The order within a turn matters: the message refers to the user and the room, so both
        // are stored before it.
        for (const qint64 id : {1, 2}) {
            userDao()->insertOrReplaceUser(
                User(id, QString::number(id), u""_s, UserStatus::Active, false, UserProperties(), 1, 1));
            roomDao()->insertOrReplaceRoom(Room(id, RoomType::Public, u"room"_s, RoomProperties(), 1, 1));
            textMessageDao()->insertTextMessage(TextMessage(id, id, id, 0, TextMessageType::Regular,
                                                            TextMarkupType::TextPlain, u"text"_s,
                                                            TextMessageProperties(), 1, 1));
        }
    }
};

} // namespace

class AttachmentTablesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void attachments() {
        const StorageWithMessages storage;
        AttachmentDao* attachments = storage.attachmentDao();
        QCOMPARE(attachments->nextAttachmentId(), 1);
        // 4 goes in before 3, so that the order of insertion differs from the order of the ids.
        attachments->insertAttachment(makeAttachment(4, 1));
        attachments->insertAttachment(makeAttachment(3, 1));
        attachments->insertAttachment(makeAttachment(5, 2, 2));
        // The id 3 is taken, and a plain insertion must refuse it instead of replacing the row.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, attachments->insertAttachment(makeAttachment(3, 1)));
        // Message 9 does not exist, so this fails on the reference, not on the id 6, which is
        // free.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, attachments->insertAttachment(makeAttachment(6, 9)));

        QCOMPARE(attachments->findAttachmentByAttachmentId(3).toString(), makeAttachment(3, 1).toString());
        QVERIFY(attachments->findAttachmentByAttachmentId(9).isNull());
        QCOMPARE(attachments->selectAttachmentsByTextMessageId(1).attachmentIds(), Ids({3, 4}));
        // The unknown id 9 is passed over without an error.
        QCOMPARE(attachments->selectAttachmentsByAttachmentIds({4, 5, 9}).attachmentIds(), Ids({4, 5}));
        QVERIFY(attachments->selectAttachmentsByAttachmentIds({}).isEmpty());
        // An attachment carries no user id here; it counts as its message's author's. User 1 wrote
        // message 1, which has the attachments 3 and 4.
        QCOMPARE(attachments->attachmentIdsByUserId(1), Ids({3, 4}));
        // Three, so the two refused insertions have left nothing behind.
        QCOMPARE(attachments->attachmentCount(), 3);

        Attachment changed = makeAttachment(3, 1);
        changed.setFileName(u"new"_s);
        changed.setAttachmentState(AttachmentState::ReadyForDownloadFromServerToClient);
        attachments->updateAttachment(changed);
        QCOMPARE(attachments->findAttachmentByAttachmentId(3).toString(), changed.toString());
        // Attachment 3 has left this state with the update, while 4 and 5 still have the one from
        // makeAttachment.
        QCOMPARE(attachments->attachmentIdsByState(AttachmentState::Initial), Ids({4, 5}));
    }

    void lastModifiedMapAndChecksum() {
        const StorageWithMessages storage;
        AttachmentDao* attachments = storage.attachmentDao();
        for (const qint64 attachmentId : {3, 1, 2})
            attachments->insertAttachment(makeAttachment(attachmentId, 1));
        // The times are 20 times the ids, and the map does not depend on the insertion order 3, 1,
        // 2.
        QCOMPARE(attachments->attachmentIdToLastModifiedMap(1),
                 EntityIdToLastModifiedMap({{1, 20}, {2, 40}, {3, 60}}));
        // The range takes in its lower end 2 and may reach past the largest stored id.
        QCOMPARE(attachments->attachmentIdToLastModifiedMap(1, EntityIdRange(2, 9)),
                 EntityIdToLastModifiedMap({{2, 40}, {3, 60}}));

        const QByteArray checksum = attachments->attachmentSummaryChecksum(1, 2);
        // Attachment 4 belongs to another message, user and room, so the checksum has to stay as
        // it was. The deletion of attachment 2 further down has to change it.
        attachments->insertAttachment(makeAttachment(4, 2, 2));
        QCOMPARE(attachments->attachmentSummaryChecksum(1, 2), checksum);
        attachments->deleteAttachmentByAttachmentId(2);
        QVERIFY(attachments->attachmentSummaryChecksum(1, 2) != checksum);
    }

    void deletions() {
        const StorageWithMessages storage;
        AttachmentDao* attachments = storage.attachmentDao();
        // Used twice with the same ids, which works because both attachments are gone by the
        // second call; otherwise the insertion would throw.
        const auto fill = [attachments] {
            attachments->insertAttachment(makeAttachment(1, 1));
            attachments->insertAttachment(makeAttachment(2, 2, 2));
        };
        fill();
        // Attachment 1 still refers to message 1, so the message cannot be deleted before it.
        QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                 storage.textMessageDao()->deleteTextMessageByTextMessageId(1));
        attachments->deleteAttachmentsByUserId(1);
        QVERIFY(attachments->findAttachmentByAttachmentId(1).isNull());
        attachments->deleteAttachmentsByTextMessageId(2);
        // Deleting by user 1 took attachment 1, and deleting by message 2 took the other one.
        QCOMPARE(attachments->attachmentCount(), 0);
        fill();
        attachments->deleteAttachmentsByRoomId(2);
        QCOMPARE(attachments->attachmentIdsByUserId(2), Ids());
        // The attachment of room 1 must survive the deletion for room 2.
        QCOMPARE(attachments->attachmentCount(), 1);
    }

    void transferTasks() {
        const StorageWithMessages storage;
        storage.attachmentDao()->insertAttachment(makeAttachment(1, 1));
        storage.attachmentDao()->insertAttachment(makeAttachment(2, 1));

        AttachmentUploadTaskDao* uploads = storage.attachmentUploadTaskDao();
        uploads->insertOrReplaceAttachmentUploadTask({1, u"/old"_s, AttachmentUploadTaskState::Active});
        // An attachment has at most one upload task: the second one replaces both the path and the
        // state of the first, and the table keeps a single row.
        uploads->insertOrReplaceAttachmentUploadTask({1, u"/new"_s, AttachmentUploadTaskState::Paused});
        QCOMPARE(uploads->selectAllAttachmentUploadTasks().size(), 1);
        const AttachmentUploadTask upload = uploads->findAttachmentUploadTaskByAttachmentId(1);
        QCOMPARE(upload.filePathName(), u"/new"_s);
        QCOMPARE(upload.state(), AttachmentUploadTaskState::Paused);
        QVERIFY(uploads->findAttachmentUploadTaskByAttachmentId(2).isNull());

        AttachmentDownloadTaskDao* downloads = storage.attachmentDownloadTaskDao();
        downloads->insertOrReplaceAttachmentDownloadTask(
            {2, u"/a"_s, AttachmentDownloadTaskState::Completed});
        QCOMPARE(downloads->selectAllAttachmentDownloadTasks().size(), 1);
        QCOMPARE(downloads->findAttachmentDownloadTaskByAttachmentId(2).state(),
                 AttachmentDownloadTaskState::Completed);
        // The download task refers to attachment 2 and holds it in place, even though its state is
        // Completed. The task has to be deleted first.
        QVERIFY_THROWS_EXCEPTION(DataLayerException,
                                 storage.attachmentDao()->deleteAttachmentByAttachmentId(2));
        downloads->deleteAttachmentDownloadTaskByAttachmentId(2);
        uploads->deleteAttachmentUploadTaskByAttachmentId(1);
        QVERIFY(downloads->selectAllAttachmentDownloadTasks().isEmpty());
        QVERIFY(uploads->selectAllAttachmentUploadTasks().isEmpty());
    }
};

REGISTER_TEST(AttachmentTablesTest)

#include "AttachmentTablesTest.moc"
