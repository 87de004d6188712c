/*
 * Asks to add one user to one room; the answer returns just the request id and an error.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AddUserToPublicRoomRequest : public Request {
    REQUEST(AddUserToPublicRoomRequest, (userId, Int64), (roomId, Int64))
    static constexpr bool HidesRequestId = true;
};

class AddUserToPublicRoomResponse : public Response {
    RESPONSE(AddUserToPublicRoomResponse)
};

} // namespace client_server_protocol
