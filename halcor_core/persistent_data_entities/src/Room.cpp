#include "Room.h"

#include "SharedNull.h"
#include "ToStringHelper.h"

Room::Room() : d(sharedNull<Data>()) {}

Room::Room(qint64 roomId, const RoomType& roomType, const QString& roomName, const RoomProperties& properties,
           qint64 createdUtcMillis, qint64 lastModifiedUtcMillis)
    : d(new Data{
          {}, false, roomId, roomType, roomName, properties, createdUtcMillis, lastModifiedUtcMillis}) {}

QString Room::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_roomId", roomId())
        .append("m_roomType.name()", roomType())
        .append("m_roomName", roomName())
        .append("m_properties", properties())
        .append("m_createdUtcMillis", createdUtcMillis())
        .append("m_lastModifiedUtcMillis", lastModifiedUtcMillis())
        .toString();
}
