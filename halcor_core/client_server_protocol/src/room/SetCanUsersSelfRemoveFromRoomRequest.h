/*
 * Switches on or off whether users can remove themselves from one room, with HidesRequestId on;
 * the response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetCanUsersSelfRemoveFromRoomRequest : public Request {
    REQUEST(SetCanUsersSelfRemoveFromRoomRequest, (roomId, Int64), (canUsersSelfRemoveFromRoom, Bool))
    static constexpr bool HidesRequestId = true;
};

class SetCanUsersSelfRemoveFromRoomResponse : public Response {
    RESPONSE(SetCanUsersSelfRemoveFromRoomResponse)
};

} // namespace client_server_protocol
