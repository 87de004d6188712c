#pragma once

#include "FlatSet.h"

#include <QHash>

class RoomPicture;

// At most one picture for each room.
class RoomPictureDao {
public:
    virtual ~RoomPictureDao() = default;

    virtual void insertOrReplaceRoomPicture(const RoomPicture& picture) = 0;
    virtual void deleteRoomPictureByRoomId(qint64 roomId) = 0;
    virtual RoomPicture findRoomPictureByRoomId(qint64 roomId) = 0;
    // SHA-1 over the room ids and modification times of the pictures that exist.
    virtual QByteArray roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) = 0;
    // -1 when the room has no picture.
    virtual qint64 roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) = 0;
    virtual QHash<qint64, qint64> roomIdToPictureLastModifiedUtcMillis() = 0;
    virtual qint64 roomPictureCount() = 0;
};
