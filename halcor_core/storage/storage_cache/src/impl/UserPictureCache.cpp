/*
 * Answers questions about the times of user pictures from memory, while a picture itself is
 * fetched through the dao beneath each time. A write that throws in that dao leaves the times
 * unchanged.
 */
#include "UserPictureCache.h"

#include "UserPicture.h"

namespace storage_cache_impl {

void UserPictureCache::insertOrReplaceUserPicture(const UserPicture& picture) {
    m_dao->insertOrReplaceUserPicture(picture);
    // At first use this reads all times, the new one among them, and then sets the same value
    // again.
    m_times->insert(picture.userId(), picture.lastModifiedUtcMillis());
}

void UserPictureCache::deleteUserPictureByUserId(qint64 userId) {
    m_dao->deleteUserPictureByUserId(userId);
    m_times->remove(userId);
}

UserPicture UserPictureCache::findUserPictureByUserId(qint64 userId) {
    return m_dao->findUserPictureByUserId(userId);
}

QByteArray UserPictureCache::usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) {
    return m_times.checksum(userIds);
}

qint64 UserPictureCache::userPictureLastModifiedUtcMillisByUserId(qint64 userId) {
    // -1 stands for a user without a picture.
    return m_times->value(userId, -1);
}

QHash<qint64, qint64> UserPictureCache::userIdToPictureLastModifiedUtcMillis() {
    return *m_times;
}

qint64 UserPictureCache::userPictureCount() {
    return m_times->size();
}

} // namespace storage_cache_impl
