#pragma once

#include <QtGlobal>

class Room;
class RoomSet;

// The rooms. A find gives the null room when there is none.
class RoomDao {
public:
    virtual ~RoomDao() = default;

    virtual qint64 nextRoomId() = 0;
    virtual void insertOrReplaceRoom(const Room& room) = 0;
    virtual Room findRoomByRoomId(qint64 roomId) = 0;
    virtual RoomSet selectAllRooms() = 0;
    virtual void deleteRoomByRoomId(qint64 roomId) = 0;
};
