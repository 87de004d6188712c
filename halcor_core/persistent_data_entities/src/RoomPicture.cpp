#include "RoomPicture.h"

#include "ToStringHelper.h"

QString RoomPictureProperties::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).toString();
}

RoomPicture::RoomPicture(qint64 roomId, const QByteArray& imageData, const RoomPictureProperties& properties,
                         qint64 createdUtcMillis, qint64 lastModifiedUtcMillis)
    : m_isNull(false),
      m_roomId(roomId),
      m_imageData(imageData),
      m_properties(properties),
      m_createdUtcMillis(createdUtcMillis),
      m_lastModifiedUtcMillis(lastModifiedUtcMillis) {}

QString RoomPicture::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_roomId", m_roomId)
        .append("m_imageData.size()", m_imageData.size())
        .append("m_properties", m_properties)
        .append("m_createdUtcMillis", m_createdUtcMillis)
        .append("m_lastModifiedUtcMillis", m_lastModifiedUtcMillis)
        .toString();
}
