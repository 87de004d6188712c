#pragma once

#include "LazyHash.h"
#include "UserPictureDao.h"

namespace storage_cache_impl {

// Every client that comes back asks whether it has everybody's latest picture. In the database the times
// stand behind the images. The pictures themselves are not kept.
class UserPictureCache : public UserPictureDao {
public:
    explicit UserPictureCache(UserPictureDao* dao) : m_dao(dao) {}

    void insertOrReplaceUserPicture(const UserPicture& picture) override;
    void deleteUserPictureByUserId(qint64 userId) override;
    UserPicture findUserPictureByUserId(qint64 userId) override;
    QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) override;
    qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) override;
    qint64 userPictureCount() override;

    void clear() { m_lastModifiedUtcMillis.clear(); }

private:
    UserPictureDao* m_dao;
    LazyHash<qint64, qint64> m_lastModifiedUtcMillis{
        [this](qint64 userId) { return m_dao->userPictureLastModifiedUtcMillisByUserId(userId); }};
};

} // namespace storage_cache_impl
