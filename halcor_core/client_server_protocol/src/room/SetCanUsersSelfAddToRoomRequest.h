/*
 * Switches on or off whether users can add themselves to one room, with HidesRequestId on; the
 * response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetCanUsersSelfAddToRoomRequest : public Request {
    REQUEST(SetCanUsersSelfAddToRoomRequest, (roomId, Int64), (canUsersSelfAddToRoom, Bool))
    static constexpr bool HidesRequestId = true;
};

class SetCanUsersSelfAddToRoomResponse : public Response {
    RESPONSE(SetCanUsersSelfAddToRoomResponse)
};

} // namespace client_server_protocol
