/*
 * Declares the engine for user pictures, which reads and writes them through the storage and
 * leaves thumbnails to a UserThumbnails member.
 */
#pragma once

#include "SubEngine.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"
#include "UserThumbnails.h"

namespace engine_impl {

class UserPictureEngineImpl : public SubEngine<UserPictureEngine> {
public:
    using SubEngine::SubEngine;

    void createOrUpdateUserPicture(qint64 userId, const QByteArray& imageData,
                                   const UserPictureProperties& properties) override;
    void createOrUpdateUserPicture(const UserPicture& userPicture) override;
    void deleteUserPictureByUserId(qint64 userId) override;

    UserPicture findUserPictureByUserId(qint64 userId) const override;
    void findUserThumbnailByUserId(qint64 userId,
                                   const std::function<void(const QByteArray& thumbnail)>& receive) override;
    QByteArray usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) const override;
    qint64 userPictureLastModifiedUtcMillisByUserId(qint64 userId) const override;
    qint64 userPictureCount() const override;

private:
    // The function fetches the full picture by user id, so UserThumbnails needs no access to the
    // storage. It captures this, so it must not be called after the engine is gone. The base class
    // is built first, so the storage pointer is set by then.
    UserThumbnails m_thumbnails{
        [this](qint64 userId) { return findUserPictureByUserId(userId).imageData(); }};
};

} // namespace engine_impl
