#pragma once

#include "SubEngine.h"
#include "UserPictureEngine.h"

#include <QHash>

namespace engine_impl {

class UserPictureEngineImpl : public SubEngine<UserPictureEngine> {
public:
    using SubEngine::SubEngine;

    void createOrUpdateUserPicture(qint64 userId, const QByteArray& imageData,
                                   const UserPictureProperties& properties) override;
    void createOrUpdateUserPicture(const UserPicture& userPicture) override;
    void deleteUserPictureByUserId(qint64 userId) override;

    UserPicture findUserPictureByUserId(qint64 userId) const override;
    QByteArray findUserThumbnailByUserId(qint64 userId) const override;
    QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) const override;
    qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) const override;
    qint64 userPictureCount() const override;

private:
    // An empty thumbnail notes that the user has no picture that can be read.
    mutable QHash<qint64, QByteArray> m_thumbnailsByUserId;
};

} // namespace engine_impl
