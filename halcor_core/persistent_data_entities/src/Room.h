#pragma once

#include "RoomProperties.h"
#include "RoomType.h"

#include <QSharedDataPointer>

class Room {
public:
    Room();
    Room(qint64 roomId, const RoomType& roomType, const QString& roomName, const RoomProperties& properties,
         qint64 createdUtcMillis, qint64 lastModifiedUtcMillis);

    bool isNull() const { return m_data->isNull; }
    qint64 roomId() const { return m_data->roomId; }
    const RoomType& roomType() const { return m_data->roomType; }
    const QString& roomName() const { return m_data->roomName; }
    const RoomProperties& properties() const { return m_data->properties; }
    qint64 createdUtcMillis() const { return m_data->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_data->lastModifiedUtcMillis; }

    void setRoomName(const QString& roomName) { m_data->roomName = roomName; }
    void setProperties(const RoomProperties& properties) { m_data->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { m_data->lastModifiedUtcMillis = utcMillis; }

    QString toString() const;

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 roomId = 0;
        RoomType roomType;
        QString roomName;
        RoomProperties properties;
        qint64 createdUtcMillis = 0;
        qint64 lastModifiedUtcMillis = 0;
    };

    QSharedDataPointer<Data> m_data;
};

Q_DECLARE_TYPEINFO(Room, Q_RELOCATABLE_TYPE);
