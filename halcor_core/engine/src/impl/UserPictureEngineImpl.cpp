#include "UserPictureEngineImpl.h"

#include "EngineError.h"
#include "Storage.h"
#include "User.h"
#include "UserEngineEvents.h"
#include "UserPicture.h"

#include <QBuffer>
#include <QDateTime>
#include <QImageReader>

namespace engine_impl {

namespace {

QByteArray makeThumbnail(const QByteArray& imageData) {
    QBuffer source;
    source.setData(imageData);
    source.open(QIODevice::ReadOnly);
    QImageReader reader(&source);
    reader.setScaledSize(QSize(64, 64));
    QBuffer thumbnail;
    if (const QImage image = reader.read(); !image.isNull())
        image.save(&thumbnail, "JPEG");
    return thumbnail.data();
}

} // namespace

void UserPictureEngineImpl::createOrUpdateUserPicture(qint64 userId, const QByteArray& imageData,
                                                      const UserPictureProperties& properties) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const UserPicture stored = findUserPictureByUserId(userId);
    const qint64 created = stored.isNull() ? now : stored.createdUtcMillis();
    createOrUpdateUserPicture(UserPicture(userId, imageData, properties, created, now));
}

void UserPictureEngineImpl::createOrUpdateUserPicture(const UserPicture& userPicture) {
    const qint64 userId = userPicture.userId();
    m_thumbnailsByUserId.remove(userId);
    if (m_storage->userDao()->findUserByUserId(userId).isNull()) {
        qCritical() << EngineError::msgUserNotFoundByUserId(userId);
        return;
    }
    m_storage->userPictureDao()->insertOrReplaceUserPicture(userPicture);
    announce(UserPictureChangedEngineEvent(userId));
}

void UserPictureEngineImpl::deleteUserPictureByUserId(qint64 userId) {
    m_thumbnailsByUserId.remove(userId);
    m_storage->userPictureDao()->deleteUserPictureByUserId(userId);
    announce(UserPictureDeletedEngineEvent(userId));
}

UserPicture UserPictureEngineImpl::findUserPictureByUserId(qint64 userId) const {
    return m_storage->userPictureDao()->findUserPictureByUserId(userId);
}

QByteArray UserPictureEngineImpl::findUserThumbnailByUserId(qint64 userId) const {
    if (const auto known = m_thumbnailsByUserId.constFind(userId); known != m_thumbnailsByUserId.cend())
        return *known;
    if (m_storage->userDao()->findUserByUserId(userId).isNull())
        return QByteArray();
    const QByteArray thumbnail = makeThumbnail(findUserPictureByUserId(userId).imageData());
    m_thumbnailsByUserId.insert(userId, thumbnail);
    return thumbnail;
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
