/*
 * Declares a user picture dao that wraps another one and holds the modification times alone, to
 * answer checksums, times and counts.
 */
#pragma once

#include "PictureTimes.h"
#include "UserPictureDao.h"

namespace storage_cache_impl {

// The pictures themselves are not kept.
class UserPictureCache : public UserPictureDao {
public:
    explicit UserPictureCache(UserPictureDao* dao) : m_dao(dao) {}

    void insertOrReplaceUserPicture(const UserPicture& picture) override;
    void deleteUserPictureByUserId(qint64 userId) override;
    UserPicture findUserPictureByUserId(qint64 userId) override;
    QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) override;
    qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) override;
    QHash<qint64, qint64> userIdToPictureLastModifiedUtcMillis() override;
    qint64 userPictureCount() override;

    // Forgets the times; the next question about them reads them all again.
    void clear() { m_times.clear(); }

private:
    UserPictureDao* m_dao;
    // Runs at first use, not at construction, so creating the cache costs no query.
    PictureTimes m_times{[this] { return m_dao->userIdToPictureLastModifiedUtcMillis(); }};
};

} // namespace storage_cache_impl
