/*
 * Names the room to delete by its id, with HidesRequestId on; the response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteRoomRequest : public Request {
    REQUEST(DeleteRoomRequest, (roomId, Int64))
    static constexpr bool HidesRequestId = true;
};

class DeleteRoomResponse : public Response {
    RESPONSE(DeleteRoomResponse)
};

} // namespace client_server_protocol
