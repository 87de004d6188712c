/*
 * Puts caches in front of a storage and hands them out as its daos; local data items and session
 * snapshots go straight to the storage. The getters of the caches pass through caches(), which
 * empties them all when the storage reports a different number of lost transactions. The text
 * message cache also outlives the run: the destructor writes its content as a local data item, and
 * the constructor reads it back and deletes the item. If that fails, the caches start empty and
 * are filled from the database.
 */
#include "StorageCacheImpl.h"

#include "AttachmentDownloadTaskCache.h"
#include "AttachmentUploadTaskCache.h"
#include "DataLayerException.h"
#include "LocalDataItem.h"
#include "RoomCache.h"
#include "RoomPictureCache.h"
#include "ServerPropertyCache.h"
#include "SnapshotEnvelope.h"
#include "StringUtil.h"
#include "UserCache.h"
#include "UserPictureCache.h"
#include "UserToRoomRelationCache.h"
#include "attachment_cache/AttachmentCache.h"
#include "text_message_cache/TextMessageCache.h"

#include <QDebug>

using namespace Qt::StringLiterals;

StorageCache* StorageCache::createImpl(Storage* storage, QObject* parent) {
    return new storage_cache_impl::StorageCacheImpl(storage, parent);
}

namespace storage_cache_impl {

// Holds one cache for each dao that is cached. The text message cache keeps pointers to two of its
// siblings, so these are declared before it and destroyed after it, and the struct must not be
// moved or copied.
struct StorageCacheImpl::Caches {
    explicit Caches(Storage* storage)
        : user(storage->userDao()),
          userPicture(storage->userPictureDao()),
          room(storage->roomDao()),
          roomPicture(storage->roomPictureDao()),
          userToRoomRelation(storage->userToRoomRelationDao()),
          textMessage(storage->textMessageDao(), &userToRoomRelation, &room),
          attachment(storage->attachmentDao()),
          attachmentUploadTask(storage->attachmentUploadTaskDao()),
          attachmentDownloadTask(storage->attachmentDownloadTaskDao()),
          serverProperty(storage->serverPropertyDao()) {}

    // Empties the caches but keeps the objects, so dao pointers handed out earlier stay valid.
    void clear() {
        user.clear();
        userPicture.clear();
        room.clear();
        roomPicture.clear();
        userToRoomRelation.clear();
        textMessage.clear();
        attachment.clear();
        attachmentUploadTask.clear();
        attachmentDownloadTask.clear();
        serverProperty.clear();
    }

    UserCache user;
    UserPictureCache userPicture;
    RoomCache room;
    RoomPictureCache roomPicture;
    UserToRoomRelationCache userToRoomRelation;
    TextMessageCache textMessage;
    AttachmentCache attachment;
    AttachmentUploadTaskCache attachmentUploadTask;
    AttachmentDownloadTaskCache attachmentDownloadTask;
    ServerPropertyCache serverProperty;
};

// The count starts at the storage's present value, so losses from before this object do not empty
// the caches at the first use.
StorageCacheImpl::StorageCacheImpl(Storage* storage, QObject* parent)
    : StorageCache(parent),
      m_storage(storage),
      m_caches(std::make_unique<Caches>(storage)),
      m_knownLostTransactionCount(storage->lostTransactionCount()) {
    // Makes the storage a child of this object. The destructor still deletes it by hand, which
    // also takes it off the list of children, so QObject does not delete it a second time.
    m_storage->setParent(this);
    // Has to come last, because it needs both the storage and the caches.
    loadSnapshot();
}

// Saves first, while caches and storage still exist. An exception that left a destructor would end
// the program, so a failed save is just logged; the next start then has no snapshot to use and
// reads from the database.
StorageCacheImpl::~StorageCacheImpl() {
    try {
        // Named with its class, as a virtual call in a destructor would not reach a derived class
        // anyway.
        StorageCacheImpl::saveCache();
    } catch (const DataLayerException& exception) {
        qCritical() << exception.toString();
    }
    // The caches hold dao pointers that came from the storage, so they go before it.
    m_caches.reset();
    delete m_storage;
    qDebug() << "🔥 CACHE DESTROYED";
}

// Every operation begins here. What the database has lost since the last one must not be served any more;
// it is not dropped as soon as it is lost, because the operation that failed may still be reading it.
StorageCacheImpl::Caches* StorageCacheImpl::caches() const {
    // When the count goes from 2 to 3, the next call empties the caches once; later calls compare
    // 3 with 3 and leave them alone. The check runs when a dao is fetched, not when it is used, so
    // fetch the dao anew for each operation.
    const int lostTransactionCount = m_storage->lostTransactionCount();
    if (lostTransactionCount != m_knownLostTransactionCount) {
        m_knownLostTransactionCount = lostTransactionCount;
        m_caches->clear();
    }
    return m_caches.get();
}

UserDao* StorageCacheImpl::userDao() const {
    return &caches()->user;
}

UserPictureDao* StorageCacheImpl::userPictureDao() const {
    return &caches()->userPicture;
}

RoomDao* StorageCacheImpl::roomDao() const {
    return &caches()->room;
}

RoomPictureDao* StorageCacheImpl::roomPictureDao() const {
    return &caches()->roomPicture;
}

UserToRoomRelationDao* StorageCacheImpl::userToRoomRelationDao() const {
    return &caches()->userToRoomRelation;
}

TextMessageDao* StorageCacheImpl::textMessageDao() const {
    return &caches()->textMessage;
}

AttachmentDao* StorageCacheImpl::attachmentDao() const {
    return &caches()->attachment;
}

AttachmentUploadTaskDao* StorageCacheImpl::attachmentUploadTaskDao() const {
    return &caches()->attachmentUploadTask;
}

AttachmentDownloadTaskDao* StorageCacheImpl::attachmentDownloadTaskDao() const {
    return &caches()->attachmentDownloadTask;
}

// Not cached, and so without the check in caches(). Loading and saving the snapshot rely on this
// way to the database.
LocalDataItemDao* StorageCacheImpl::localDataItemDao() const {
    return m_storage->localDataItemDao();
}

ServerPropertyDao* StorageCacheImpl::serverPropertyDao() const {
    return &caches()->serverProperty;
}

UserSessionSnapshotDao* StorageCacheImpl::userSessionSnapshotDao() const {
    return m_storage->userSessionSnapshotDao();
}

const QString& StorageCacheImpl::databaseFilePathName() const {
    return m_storage->databaseFilePathName();
}

// Leaves the known count as it is; if transactions were lost as well, the next caches() empties
// the caches once more, which does no harm.
void StorageCacheImpl::clearCache() {
    m_caches->clear();
}

// Every change of the database deletes the snapshot. So one that is found is up to date,
// and it must be gone before the first change of this run.
void StorageCacheImpl::loadSnapshot() {
    qDebug() << "🔥 LOADING CACHE";
    LocalDataItemDao* items = localDataItemDao();
    const QList<LocalDataItem> snapshots =
        items->selectLocalDataItemsByDataType(LocalDataItemDataType::StorageCache, -1);
    if (snapshots.isEmpty()) {
        qDebug() << "🔥 CACHE IS EMPTY";
        return;
    }
    try {
        // The bytes are already in memory, so the item can be deleted before they are decoded.
        items->deleteLocalDataItemsByDataType(LocalDataItemDataType::StorageCache);
    } catch (const DataLayerException& exception) {
        // On a full disk the first change that succeeds deletes it.
        qCritical() << exception.toString();
    }
    // Of several items the last one counts. A failure costs time but no data, since the database
    // holds everything the snapshot does.
    if (!restoreSnapshot(snapshots.constLast().data()))
        qCritical() << "Can't deserialize StorageCacheImpl, app start may slow down";
    qDebug() << "🔥 CACHE LOADED";
}

// Fills the text message cache from a snapshot. On false all caches are empty: either nothing was
// touched yet, because the envelope was refused, or what had been restored is cleared again.
bool StorageCacheImpl::restoreSnapshot(const QByteArray& bytes) {
    const std::optional<QByteArray> summaries = SnapshotEnvelope::unwrap(bytes);
    if (!summaries)
        return false;
    if (m_caches->textMessage.fromByteArray(*summaries))
        return true;
    clearCache(); // Some may have been restored.
    return false;
}

// Replaces the saved snapshot. The old one is deleted first, so if a later step fails or the
// content is too large, there is no snapshot rather than an outdated one. Exceptions of the dao go
// to the caller.
void StorageCacheImpl::saveCache() {
    // A row can hold 1,000,000,000 bytes.
    constexpr qsizetype maximumSize = 999'000'000;

    qDebug() << "🔥 SAVING CACHE";
    LocalDataItemDao* items = localDataItemDao();
    items->deleteLocalDataItemsByDataType(LocalDataItemDataType::StorageCache);
    // Taken through caches(), so that content the database has lost is dropped before it could be
    // saved.
    const QByteArray summaries = caches()->textMessage.toByteArray();
    // Measured before wrapping: the limit leaves 1,000,000 bytes of the row for the version, the
    // digest and the rest of the envelope.
    if (summaries.size() > maximumSize) {
        qCritical() << "The cache is too large to be saved:" << summaries.size() << "bytes";
        return;
    }
    const qint64 localDataItemId = items->nextLocalDataItemId();
    items->insertOrReplaceLocalDataItem(LocalDataItem(localDataItemId, LocalDataItemDataType::StorageCache,
                                                      SnapshotEnvelope::wrap(summaries)));
    qDebug() << "🔥 CACHE SAVED";
}

int StorageCacheImpl::lostTransactionCount() const {
    return m_storage->lostTransactionCount();
}

bool StorageCacheImpl::commitWhileInDoubt() {
    return m_storage->commitWhileInDoubt();
}

// The caches take over the writes made inside change at once. If they are lost and the storage
// counts that, the next caches() drops them.
void StorageCacheImpl::storeTogether(const std::function<void()>& change) {
    m_storage->storeTogether(change);
}

// Like any use of caches(), this may empty them first. The result is the short class name with the
// texts in brackets, separated by commas.
QString StorageCacheImpl::toString() const {
    const Caches& held = *caches();
    // The data of pictures and local data items is always read from the database.
    const QStringList texts = {held.user.toString(),
                               u"UserPictureCache[0]"_s,
                               held.room.toString(),
                               u"RoomPictureCache[0]"_s,
                               held.userToRoomRelation.toString(),
                               held.textMessage.toString(),
                               held.attachment.toString(),
                               held.attachmentUploadTask.toString(),
                               held.attachmentDownloadTask.toString(),
                               u"LocalDataItemCache[Empty]"_s,
                               held.serverProperty.toString()};
    return StringUtil::shortClassNameFromFullMethodName(QString::fromLatin1(Q_FUNC_INFO)) + u'[' +
           texts.join(", "_L1) + u']';
}

} // namespace storage_cache_impl
