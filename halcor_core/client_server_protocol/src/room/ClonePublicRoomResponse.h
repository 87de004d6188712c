/*
 * Returns the id of the cloned room, which starts at -1.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ClonePublicRoomResponse : public Response {
    RESPONSE(ClonePublicRoomResponse, (createdRoomId, Initially<Int64, -1>))
};

} // namespace client_server_protocol
