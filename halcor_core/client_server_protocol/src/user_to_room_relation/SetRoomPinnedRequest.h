/*
 * Pins or unpins a room; a fourth argument behind the flag makes the flag count as false.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetRoomPinnedRequest : public Request {
    REQUEST(SetRoomPinnedRequest, (roomId, Int64), (isRoomPinned, WhenExactly<3, Bool>))
    static constexpr bool HidesRequestId = true;
};

class SetRoomPinnedResponse : public Response {
    RESPONSE(SetRoomPinnedResponse)
};

} // namespace client_server_protocol
