/*
 * Grants or withdraws a user's moderator role in one room, as the flag says; the flag is a
 * required element.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetPublicRoomModeratorRequest : public Request {
    REQUEST(SetPublicRoomModeratorRequest, (roomId, Int64), (targetUserId, Int64), (isModerator, Bool))
};

class SetPublicRoomModeratorResponse : public Response {
    RESPONSE(SetPublicRoomModeratorResponse)
};

} // namespace client_server_protocol
