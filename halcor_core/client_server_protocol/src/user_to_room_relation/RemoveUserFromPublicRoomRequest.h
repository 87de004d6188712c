/*
 * Asks to take one user out of one room; the answer holds an error element and no list of rooms.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RemoveUserFromPublicRoomRequest : public Request {
    REQUEST(RemoveUserFromPublicRoomRequest, (userId, Int64), (roomId, Int64))
    static constexpr bool HidesRequestId = true;
};

class RemoveUserFromPublicRoomResponse : public Response {
    RESPONSE(RemoveUserFromPublicRoomResponse)
};

} // namespace client_server_protocol
