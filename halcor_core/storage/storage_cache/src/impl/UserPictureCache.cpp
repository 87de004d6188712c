#include "UserPictureCache.h"

#include "ByteArrayWriter.h"
#include "UserPicture.h"

#include <QCryptographicHash>

namespace storage_cache_impl {

void UserPictureCache::insertOrReplaceUserPicture(const UserPicture& picture) {
    m_dao->insertOrReplaceUserPicture(picture);
    m_lastModifiedUtcMillis.remove(picture.userId());
}

void UserPictureCache::deleteUserPictureByUserId(qint64 userId) {
    m_dao->deleteUserPictureByUserId(userId);
    m_lastModifiedUtcMillis.remove(userId);
}

UserPicture UserPictureCache::findUserPictureByUserId(qint64 userId) {
    return m_dao->findUserPictureByUserId(userId);
}

QByteArray UserPictureCache::usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) {
    ByteArrayWriter idsAndTimes;
    for (const qint64 userId : userIds) {
        const qint64 lastModifiedUtcMillis = m_lastModifiedUtcMillis.get(userId);
        if (lastModifiedUtcMillis == -1)
            continue;
        idsAndTimes.writeInt64(userId);
        idsAndTimes.writeInt64(lastModifiedUtcMillis);
    }
    return QCryptographicHash::hash(idsAndTimes.data(), QCryptographicHash::Sha1);
}

// Clients may ask for anybody, also for those who don't exist: nothing is kept for that.
qint64 UserPictureCache::userPictureLastModifiedUtcMillisByUserId(qint64 userId) {
    return m_dao->userPictureLastModifiedUtcMillisByUserId(userId);
}

qint64 UserPictureCache::userPictureCount() {
    return m_dao->userPictureCount();
}

} // namespace storage_cache_impl
