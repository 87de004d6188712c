#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Asks for the room that the sender and one other user share.
class CreatePrivateRoomRequest : public Request {
    REQUEST(CreatePrivateRoomRequest, (userId, Int64))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
