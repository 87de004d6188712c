#include "UserPicture.h"

#include "ToStringHelper.h"

QString UserPictureProperties::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).toString();
}

UserPicture::UserPicture(qint64 userId, const QByteArray& imageData, const UserPictureProperties& properties,
                         qint64 createdUtcMillis, qint64 lastModifiedUtcMillis)
    : m_isNull(false),
      m_userId(userId),
      m_imageData(imageData),
      m_properties(properties),
      m_createdUtcMillis(createdUtcMillis),
      m_lastModifiedUtcMillis(lastModifiedUtcMillis) {}

QString UserPicture::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_userId", m_userId)
        .append("m_imageData.length()", m_imageData.size())
        .append("m_properties", m_properties)
        .append("m_createdUtcMillis", m_createdUtcMillis)
        .append("m_lastModifiedUtcMillis", m_lastModifiedUtcMillis)
        .toString();
}
