/*
 * Pure virtual interface for storing, finding and deleting pictures by the id of their room, which
 * has one picture at most.
 */
#pragma once

#include "FlatSet.h"

#include <QObject>

class RoomPicture;
class RoomPictureProperties;

// The rooms' pictures.
class RoomPictureEngine : public QObject {
public:
    using QObject::QObject;

    // Takes the parts of a picture, where the overload below takes a complete record.
    virtual void createOrUpdateRoomPicture(qint64 roomId, const QByteArray& imageData,
                                           const RoomPictureProperties& properties) = 0;
    virtual void createOrUpdateRoomPicture(const RoomPicture& roomPicture) = 0;
    virtual void deleteRoomPictureByRoomId(qint64 roomId) = 0;

    virtual RoomPicture findRoomPictureByRoomId(qint64 roomId) const = 0;
    // One checksum covers all the given rooms, so a different value doesn't tell which room's
    // picture has changed.
    virtual QByteArray roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) const = 0;
    // -1 when the room has no picture.
    virtual qint64 roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) const = 0;
    virtual qint64 roomPictureCount() const = 0;
};
