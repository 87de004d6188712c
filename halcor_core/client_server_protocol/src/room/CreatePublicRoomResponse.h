/*
 * Returns the id of the created room, which starts at -1.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CreatePublicRoomResponse : public Response {
    RESPONSE(CreatePublicRoomResponse, (createdRoomId, Initially<Int64, -1>))
};

} // namespace client_server_protocol
