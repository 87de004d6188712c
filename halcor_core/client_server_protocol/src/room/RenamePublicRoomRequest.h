/*
 * Pairs a room id with the new name for that room, with HidesRequestId on; the response has no
 * fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RenamePublicRoomRequest : public Request {
    REQUEST(RenamePublicRoomRequest, (roomId, Int64), (roomName, String))
    static constexpr bool HidesRequestId = true;
};

class RenamePublicRoomResponse : public Response {
    RESPONSE(RenamePublicRoomResponse)
};

} // namespace client_server_protocol
