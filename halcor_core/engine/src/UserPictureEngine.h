#pragma once

#include "FlatSet.h"

#include <QObject>

#include <functional>

class UserPicture;
class UserPictureProperties;

// The users' pictures and their thumbnails.
class UserPictureEngine : public QObject {
public:
    using QObject::QObject;

    virtual void createOrUpdateUserPicture(qint64 userId, const QByteArray& imageData,
                                           const UserPictureProperties& properties) = 0;
    virtual void createOrUpdateUserPicture(const UserPicture& userPicture) = 0;
    virtual void deleteUserPictureByUserId(qint64 userId) = 0;

    virtual UserPicture findUserPictureByUserId(qint64 userId) const = 0;
    // Receives a JPEG of 64 by 64 pixels, or nothing when the user has no readable picture: at once
    // when the thumbnail is known, otherwise when it is made.
    virtual void
    findUserThumbnailByUserId(qint64 userId,
                              const std::function<void(const QByteArray& thumbnail)>& receive) = 0;
    virtual QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) const = 0;
    // -1 when the user has no picture.
    virtual qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) const = 0;
    virtual qint64 userPictureCount() const = 0;
};
