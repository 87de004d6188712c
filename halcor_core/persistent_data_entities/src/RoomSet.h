#pragma once

#include "EntitySet.h"
#include "Room.h"

class RoomSet : public EntitySet<Room, &Room::roomId> {
public:
    using EntitySet::EntitySet;

    Room findByRoomId(qint64 roomId) const { return find(roomId); }
    void removeByRoomId(qint64 roomId) { remove(roomId); }

    FlatSet<qint64> roomIds() const { return keys(); }
    RoomSet roomsByRoomIds(const FlatSet<qint64>& roomIds) const { return RoomSet(recordsWithKeys(roomIds)); }

    QString toString() const;
};
