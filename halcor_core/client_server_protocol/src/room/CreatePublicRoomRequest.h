/*
 * Asks for a new public room by name alone, with HidesRequestId on.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CreatePublicRoomRequest : public Request {
    REQUEST(CreatePublicRoomRequest, (roomName, String))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
