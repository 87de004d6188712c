/*
 * Archives or unarchives a room; the flag is read just when the arguments number three, request id
 * included.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetRoomArchivedRequest : public Request {
    REQUEST(SetRoomArchivedRequest, (roomId, Int64), (isRoomArchived, WhenExactly<3, Bool>))
    static constexpr bool HidesRequestId = true;
};

class SetRoomArchivedResponse : public Response {
    RESPONSE(SetRoomArchivedResponse)
};

} // namespace client_server_protocol
