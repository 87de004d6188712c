/*
 * Tests StorageCache together with the database below it. Most tests write through the cache and
 * then change a table behind its back through the fixture's database; a later read then shows
 * whether the answer came from memory or from the table. The tests of snapshots build the cache
 * themselves, over a file or a prepared database, because loading happens while the cache is
 * created. Texts from toString tell how much is in memory.
 */
#include "Attachment.h"
#include "AttachmentDownloadTask.h"
#include "AttachmentUploadTask.h"
#include "CacheFixture.h"
#include "DataLayerException.h"
#include "LocalDataItem.h"
#include "LogCapture.h"
#include "RoomSet.h"
#include "ServerProperty.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "UserSet.h"
#include "UserToRoomRelationSet.h"
#include "WebApiAccessTokens.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {

using Ids = FlatSet<qint64>;

} // namespace

class StorageCacheTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void usersAreReadOnce() {
        const CacheFixture storage;
        UserDao* users = storage->userDao();
        QCOMPARE(users->nextUserId(), 1);
        // Asking for the next id has brought no user into memory.
        QVERIFY(storage->toString().contains("UserCache[0]"_L1));
        users->insertOrReplaceUser(CacheFixture::makeUser(1, u"ann"_s, true));
        users->insertOrReplaceUser(CacheFixture::makeUser(2, u"bob"_s));
        // The row goes behind the cache's back, so user 1 can be found from here on only in
        // memory.
        storage.database->userDao()->deleteUserByUserId(1);

        QCOMPARE(users->findUserByUserName(u"ann"_s).userId(), 1);
        // Names are compared with their case, so "Ann" is not "ann".
        QVERIFY(users->findUserByUserName(u"Ann"_s).isNull());
        QCOMPARE(users->selectUsersByAdminRole(true).userIds(), Ids({1}));
        QVERIFY(storage->toString().contains("UserCache[2]"_L1));

        // After this the table alone counts, and it has only user 2 left.
        storage->clearCache();
        QVERIFY(users->findUserByUserId(1).isNull());
        QCOMPARE(users->selectAllUsers().userIds(), Ids({2}));
    }

    void userNamesChangeHands() {
        const CacheFixture storage;
        UserDao* users = storage->userDao();
        users->insertOrReplaceUser(CacheFixture::makeUser(1, u"ann"_s));
        users->insertOrReplaceUser(CacheFixture::makeUser(2, u"bob"_s));
        // User 1 gives up "ann" for "eve". The old name must stop leading to the user, or a lookup
        // would find someone by a name no longer held.
        users->insertOrReplaceUser(CacheFixture::makeUser(1, u"eve"_s));
        QVERIFY(users->findUserByUserName(u"ann"_s).isNull());
        QCOMPARE(users->findUserByUserName(u"eve"_s).userId(), 1);

        // User 2 still holds "bob". The write replaces that user as well, so one user remains with
        // id 1, and memory has to drop user 2 along with the row.
        users->insertOrReplaceUser(CacheFixture::makeUser(1, u"bob"_s));
        QCOMPARE(users->findUserByUserName(u"bob"_s).userId(), 1);
        QCOMPARE(users->selectAllUsers().userIds(), Ids({1}));
        users->deleteUserByUserId(1);
        QVERIFY(users->findUserByUserName(u"bob"_s).isNull());
    }

    void roomsAreReadOnce() {
        const CacheFixture storage;
        RoomDao* rooms = storage->roomDao();
        // Empty brackets mean that the rooms haven't been read yet, which is different from a set
        // of size 0.
        QVERIFY(storage->toString().contains("RoomCache[]"_L1));
        rooms->insertOrReplaceRoom(CacheFixture::makeRoom(2, u"b"_s));
        rooms->insertOrReplaceRoom(CacheFixture::makeRoom(1, u"a"_s));
        rooms->deleteRoomByRoomId(2);
        // The whole set of rooms is in memory by now, so room 3, added directly to the table,
        // stays unseen.
        storage.database->roomDao()->insertOrReplaceRoom(CacheFixture::makeRoom(3, u"c"_s));
        QCOMPARE(rooms->selectAllRooms().roomIds(), Ids({1}));
        QVERIFY(rooms->findRoomByRoomId(2).isNull());
        QVERIFY(storage->toString().contains("RoomCache[m_roomSetPtr->size()=1]"_L1));
    }

    void usersWithMutualRooms() {
        const CacheFixture storage;
        CacheFixture::addUsersAndRooms(storage.cache.get(), 4);
        UserToRoomRelationDao* relations = storage->userToRoomRelationDao();
        // Room 1 gets users 1 and 2, room 2 gets users 1, 2 and 3. User 1 is in both, so the
        // answer is the union {1, 2, 3}, which includes the user who asks.
        for (const auto& [userId, roomId] : {std::pair(1, 1), {1, 2}, {2, 1}, {2, 2}, {3, 2}})
            relations->insertOrReplaceUserToRoomRelation({userId, roomId, {}});
        QCOMPARE(relations->userIdsByMutualRooms(1), Ids({1, 2, 3}));
        // The database itself counts a user who is in no room.
        QCOMPARE(relations->userIdsByMutualRooms(4), Ids());

        // User 3 shared only room 2 with user 1 and so leaves the answer. The earlier answer is in
        // memory and must not survive this change.
        relations->deleteUserToRoomRelationByUserIdAndRoomId(3, 2);
        QCOMPARE(relations->userIdsByMutualRooms(1), Ids({1, 2}));
        // Room 1 now has {1, 2, 4} and room 2 has {1, 2}. The larger one already contains the
        // whole union.
        relations->insertOrReplaceUserToRoomRelation({4, 1, {}});
        QCOMPARE(relations->userIdsByMutualRooms(1), Ids({1, 2, 4}));
        // One list in memory for all whom the largest room contains.
        const Ids ofFirst = relations->userIdsByMutualRooms(1);
        const Ids ofLast = relations->userIdsByMutualRooms(4);
        QCOMPARE(ofLast, ofFirst);
        // Equal content would not prove this: isSharedWith asks whether both lists use the same
        // block of memory.
        QVERIFY(ofLast.list().isSharedWith(ofFirst.list()));
    }

    void serverPropertiesAreRememberedUntilTheNextWrite() {
        const CacheFixture storage;
        ServerPropertyDao* properties = storage->serverPropertyDao();
        const auto serverId = [properties] {
            return properties->findServerPropertyByServerPropertyType(ServerPropertyType::ServerId)
                .toServerId();
        };
        // Nothing is stored yet. That a property is missing is remembered like a value, which is
        // why the direct write below stays unseen and the count is 1.
        QCOMPARE(serverId(), QByteArray());
        storage.database->serverPropertyDao()->insertOrReplaceServerProperty(
            ServerProperty::fromServerId("new"_ba));
        QCOMPARE(serverId(), QByteArray());
        QVERIFY(storage->toString().contains("ServerPropertyCache[m_hash.size()=1]"_L1));
        // Another property is written, yet the server id is read anew afterwards: a write forgets
        // all properties, not just its own.
        properties->insertOrReplaceServerProperty(ServerProperty::fromWebApiAccessTokens({}));
        QCOMPARE(serverId(), "new"_ba);
    }

    void transferTasks() {
        const CacheFixture storage;
        // Rows must exist before others refer to them: user and room first, then the message, then
        // its attachments.
        CacheFixture::addUsersAndRooms(storage.cache.get(), 1);
        storage->textMessageDao()->insertTextMessage(TextMessage(1, 1, 1, 0, TextMessageType::Regular,
                                                                 TextMarkupType::TextPlain, u"text"_s,
                                                                 TextMessageProperties(), 1, 1));
        for (const qint64 attachmentId : {1, 2})
            storage->attachmentDao()->insertAttachment(
                Attachment(attachmentId, 1, 1, AttachmentState::Initial, u"a"_s, 1, "sum"_ba, {}, 1, 1));

        AttachmentDownloadTaskDao* tasks = storage->attachmentDownloadTaskDao();
        tasks->insertOrReplaceAttachmentDownloadTask({2, u"/b"_s, AttachmentDownloadTaskState::Active});
        tasks->insertOrReplaceAttachmentDownloadTask({1, u"/a"_s, AttachmentDownloadTaskState::Completed});
        // Task 2 was written first, but the tasks come ordered by attachment id.
        QCOMPARE(tasks->selectAllAttachmentDownloadTasks().constFirst().attachmentId(), 1);
        QVERIFY(storage->toString().contains("AttachmentDownloadTaskCache[2]"_L1));
        tasks->deleteAttachmentDownloadTaskByAttachmentId(1);
        QVERIFY(tasks->findAttachmentDownloadTaskByAttachmentId(1).isNull());
    }

    void failedWritesLeaveNoTrace() {
        const CacheFixture storage;
        CacheFixture::addUsersAndRooms(storage.cache.get(), 1);
        // No room 9 was added, so the database refuses the relation. The cache may remember it
        // only after the write has succeeded, or it would show a relation that no table has.
        QVERIFY_THROWS_EXCEPTION(
            DataLayerException,
            storage->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({1, 9, {}}));
        QVERIFY(storage->userToRoomRelationDao()->selectAllUserToRoomRelations().isEmpty());
    }

    void lostTransactionsAreForgotten() {
        const CacheFixture storage;
        storage->userDao()->insertOrReplaceUser(CacheFixture::makeUser(1, u"ann"_s));
        storage.database->userDao()->deleteUserByUserId(1);
        // The row is gone, so this answer can come only from memory.
        QVERIFY(!storage->userDao()->findUserByUserId(1).isNull());
        // A higher count says that the database lost writes which memory may still hold. The next
        // read must notice it and go back to the table, where user 1 is missing.
        storage.database->lostCount = 1;
        QVERIFY(storage->userDao()->findUserByUserId(1).isNull());
    }

    void snapshotLastsFromOneRunToTheNext() {
        // Declared first and so destroyed last: the folder is removed only after the cache below
        // has closed its file.
        const QTemporaryDir folder;
        const QString path = folder.filePath(u"test.db"_s);
        const auto snapshotCount = [](const Storage& storage) {
            return storage.localDataItemDao()
                ->selectLocalDataItemsByDataType(LocalDataItemDataType::StorageCache, -1)
                .size();
        };
        // The pointer is a temporary, so the cache is destroyed at the end of this statement. No
        // call of saveCache is needed for the snapshot to be in the file afterwards.
        std::unique_ptr<StorageCache>(StorageCache::createImpl(new StorageImpl(path, nullptr), nullptr))
            ->textMessageDao()
            ->textMessageSummaryChecksum(1, 10);
        // This storage is a temporary too and has closed the file before the next cache opens it.
        QCOMPARE(snapshotCount(StorageImpl(path, nullptr)), 1);

        // The capture must begin before createImpl, which loads the snapshot.
        LogCapture log;
        const std::unique_ptr<StorageCache> cache(
            StorageCache::createImpl(new StorageImpl(path, nullptr), nullptr));
        QCOMPARE(log.take(), QStringList({u"🔥 LOADING CACHE"_s, u"🔥 CACHE LOADED"_s}));
        QVERIFY(cache->toString().contains("m_textMessageSummaryChecksumCache.size()=1"_L1));
        // Loading takes the snapshot out of the database. A run that ends without saving therefore
        // leaves no outdated one for the next.
        QCOMPARE(snapshotCount(*cache), 0);
        // The second save replaces the first instead of adding another item.
        cache->saveCache();
        cache->saveCache();
        QCOMPARE(snapshotCount(*cache), 1);
    }

    void rememberedPageSizesAreFew() {
        const CacheFixture storage;
        // Each page size has its own checksum. If all 1000 were kept, ten bytes for each would
        // already reach the limit of 10,000 below, so old ones must have been dropped.
        for (int pageSize = 1; pageSize <= 1000; ++pageSize)
            storage->textMessageDao()->textMessageSummaryChecksum(1, pageSize);
        storage->saveCache();
        const auto snapshots = storage->localDataItemDao()->selectLocalDataItemsByDataType(
            LocalDataItemDataType::StorageCache, -1);
        QCOMPARE(snapshots.size(), 1);
        QVERIFY(snapshots.constFirst().data().size() < 10'000);
    }

    void damagedSnapshotIsDropped() {
        auto* database = new TestStorage;
        // Two items, to show that all snapshots are removed and not just the one that was tried.
        for (const qint64 id : {1, 2})
            database->localDataItemDao()->insertOrReplaceLocalDataItem(
                LocalDataItem(id, LocalDataItemDataType::StorageCache, "damaged"_ba));
        LogCapture log;
        const std::unique_ptr<StorageCache> cache(StorageCache::createImpl(database, nullptr));
        QVERIFY(log.take().contains(u"Can't deserialize StorageCacheImpl, app start may slow down"_s));
        QVERIFY(database->localDataItemDao()
                    ->selectLocalDataItemsByDataType(LocalDataItemDataType::StorageCache, -1)
                    .isEmpty());
    }
};

REGISTER_TEST(StorageCacheTest)

#include "StorageCacheTest.moc"
