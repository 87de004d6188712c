/*
 * Asks for several rooms at once by their ids.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RoomsByRoomIdsRequest : public Request {
    REQUEST(RoomsByRoomIdsRequest, (roomIds, Int64Set))
};

} // namespace client_server_protocol
