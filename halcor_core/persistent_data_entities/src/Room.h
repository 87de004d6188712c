#pragma once

#include "RoomProperties.h"
#include "RoomType.h"

#include <QSharedDataPointer>

class Room {
public:
    Room();
    Room(qint64 roomId, const RoomType& roomType, const QString& roomName, const RoomProperties& properties,
         qint64 createdUtcMillis, qint64 lastModifiedUtcMillis);

    bool isNull() const { return d->isNull; }
    qint64 roomId() const { return d->roomId; }
    const RoomType& roomType() const { return d->roomType; }
    const QString& roomName() const { return d->roomName; }
    const RoomProperties& properties() const { return d->properties; }
    qint64 createdUtcMillis() const { return d->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return d->lastModifiedUtcMillis; }

    void setRoomName(const QString& roomName) { d->roomName = roomName; }
    void setProperties(const RoomProperties& properties) { d->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { d->lastModifiedUtcMillis = utcMillis; }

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

    QSharedDataPointer<Data> d;
};

Q_DECLARE_TYPEINFO(Room, Q_RELOCATABLE_TYPE);
