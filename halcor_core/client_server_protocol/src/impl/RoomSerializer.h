/*
 * Defines a room's byte form purely as a field list; the RecordSerializer base does the reading
 * and writing, also for collections of rooms.
 */
#pragma once

#include "RecordSerializer.h"
#include "RoomSet.h"

namespace client_server_protocol {

class RoomSerializer
    : public RecordSerializer<
          Room, Field<Int64, &Room::roomId>, Field<Enum<RoomType>, &Room::roomType>,
          Field<String, &Room::roomName>, Field<SelfEncoded<RoomProperties>, &Room::properties>,
          Field<Int64, &Room::createdUtcMillis>, Field<Int64, &Room::lastModifiedUtcMillis>> {};

} // namespace client_server_protocol
