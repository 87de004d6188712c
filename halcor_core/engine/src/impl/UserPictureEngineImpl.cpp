/*
 * Keeps one picture per user in the storage, along with thumbnails that m_thumbnails makes from
 * them. Each change first forgets the thumbnail, then writes to the storage and then announces the
 * event, so a listener who asks for the thumbnail at once doesn't get the old one.
 */
#include "UserPictureEngineImpl.h"

#include "EngineError.h"
#include "Storage.h"
#include "User.h"
#include "UserEngineEvents.h"

#include <QDateTime>

namespace engine_impl {

void UserPictureEngineImpl::createOrUpdateUserPicture(qint64 userId, const QByteArray& imageData,
                                                      const UserPictureProperties& properties) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const UserPicture stored = findUserPictureByUserId(userId);
    // A replaced picture keeps its first creation time, and only the other timestamp moves on. A
    // picture created at 100 and replaced at 250 is stored with 100 and 250.
    const qint64 created = stored.isNull() ? now : stored.createdUtcMillis();
    createOrUpdateUserPicture(UserPicture(userId, imageData, properties, created, now));
}

void UserPictureEngineImpl::createOrUpdateUserPicture(const UserPicture& userPicture) {
    const qint64 userId = userPicture.userId();
    m_thumbnails.forget(userId);
    // A picture needs an existing user. Otherwise this is logged, and nothing is stored or
    // announced.
    if (m_storage->userDao()->findUserByUserId(userId).isNull()) {
        qCritical() << EngineError::msgUserNotFoundByUserId(userId);
        return;
    }
    m_storage->userPictureDao()->insertOrReplaceUserPicture(userPicture);
    announce(UserPictureChangedEngineEvent(userId));
}

// Doesn't check for a user or a picture, so the event goes out even if there was nothing to
// delete.
void UserPictureEngineImpl::deleteUserPictureByUserId(qint64 userId) {
    m_thumbnails.forget(userId);
    m_storage->userPictureDao()->deleteUserPictureByUserId(userId);
    announce(UserPictureDeletedEngineEvent(userId));
}

UserPicture UserPictureEngineImpl::findUserPictureByUserId(qint64 userId) const {
    return m_storage->userPictureDao()->findUserPictureByUserId(userId);
}

void UserPictureEngineImpl::findUserThumbnailByUserId(
    qint64 userId, const std::function<void(const QByteArray& thumbnail)>& receive) {
    // For an unknown user, receive gets an empty thumbnail within this very call, and m_thumbnails
    // isn't asked.
    if (m_storage->userDao()->findUserByUserId(userId).isNull())
        receive(QByteArray());
    else
        m_thumbnails.find(userId, receive);
}

QByteArray UserPictureEngineImpl::usersPicturesChecksumByUsersIds(const FlatSet<qint64>& userIds) const {
    return m_storage->userPictureDao()->usersPicturesChecksumByUsersIds(userIds);
}

qint64 UserPictureEngineImpl::userPictureLastModifiedUtcMillisByUserId(qint64 userId) const {
    return m_storage->userPictureDao()->userPictureLastModifiedUtcMillisByUserId(userId);
}

qint64 UserPictureEngineImpl::userPictureCount() const {
    return m_storage->userPictureDao()->userPictureCount();
}

} // namespace engine_impl
