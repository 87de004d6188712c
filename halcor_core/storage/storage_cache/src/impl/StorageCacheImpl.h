/*
 * Declares the storage that keeps caches before another storage. It can stand wherever a
 * StorageCache is expected, and its daos are valid as long as it lives.
 */
#pragma once

#include "StorageCache.h"

#include <memory>

namespace storage_cache_impl {

// Every write goes through here, to the database first. So the caches always know what it holds.
class StorageCacheImpl : public StorageCache {
public:
    StorageCacheImpl(Storage* storage, QObject* parent);
    // Defined in the source file, because unique_ptr needs the complete Caches to delete it.
    ~StorageCacheImpl() override;

    UserDao* userDao() const override;
    UserPictureDao* userPictureDao() const override;
    RoomDao* roomDao() const override;
    RoomPictureDao* roomPictureDao() const override;
    UserToRoomRelationDao* userToRoomRelationDao() const override;
    TextMessageDao* textMessageDao() const override;
    AttachmentDao* attachmentDao() const override;
    AttachmentUploadTaskDao* attachmentUploadTaskDao() const override;
    AttachmentDownloadTaskDao* attachmentDownloadTaskDao() const override;
    LocalDataItemDao* localDataItemDao() const override;
    ServerPropertyDao* serverPropertyDao() const override;
    UserSessionSnapshotDao* userSessionSnapshotDao() const override;

    const QString& databaseFilePathName() const override;
    void clearCache() override;
    void saveCache() override;
    int lostTransactionCount() const override;
    bool commitWhileInDoubt() override;
    void storeTogether(const std::function<void()>& change) override;

    QString toString() const override;

private:
    struct Caches;

    // The way to the caches for dao getters; it may empty them before it returns.
    Caches* caches() const;
    void loadSnapshot();
    bool restoreSnapshot(const QByteArray& bytes);

    // Owned: the destructor deletes it after the caches.
    Storage* m_storage;
    std::unique_ptr<Caches> m_caches;
    // Mutable because the const getters update it through caches(); it holds the count at which
    // the caches were last checked.
    mutable int m_knownLostTransactionCount;
};

} // namespace storage_cache_impl
