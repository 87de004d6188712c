/*
 * Declares the SQLite implementation of UserPictureDao. Its constructor creates the table and
 * stores the DaoImplNeeds pointer that the methods work through, so that object must outlive this
 * one; it is not deleted here.
 */
#pragma once

#include "UserPictureDao.h"

namespace storage_impl {

class DaoImplNeeds;

class UserPictureDaoImpl : public UserPictureDao {
public:
    explicit UserPictureDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceUserPicture(const UserPicture& picture) override;
    void deleteUserPictureByUserId(qint64 userId) override;
    UserPicture findUserPictureByUserId(qint64 userId) override;
    QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) override;
    qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) override;
    QHash<qint64, qint64> userIdToPictureLastModifiedUtcMillis() override;
    qint64 userPictureCount() override;

private:
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
