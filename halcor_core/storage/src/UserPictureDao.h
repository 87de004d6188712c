#pragma once

#include "FlatSet.h"

#include <QHash>

class UserPicture;

// At most one picture for each user.
class UserPictureDao {
public:
    virtual ~UserPictureDao() = default;

    virtual void insertOrReplaceUserPicture(const UserPicture& picture) = 0;
    virtual void deleteUserPictureByUserId(qint64 userId) = 0;
    virtual UserPicture findUserPictureByUserId(qint64 userId) = 0;
    // SHA-1 over the user ids and modification times of the pictures that exist.
    virtual QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) = 0;
    // -1 when the user has no picture.
    virtual qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) = 0;
    virtual QHash<qint64, qint64> userIdToPictureLastModifiedUtcMillis() = 0;
    virtual qint64 userPictureCount() = 0;
};
