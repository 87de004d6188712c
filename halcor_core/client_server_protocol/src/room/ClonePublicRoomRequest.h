/*
 * Names the room to clone and the name for the new room, with HidesRequestId on.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ClonePublicRoomRequest : public Request {
    REQUEST(ClonePublicRoomRequest, (roomIdToBeCloned, Int64), (clonedRoomName, String))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
