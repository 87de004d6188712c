/*
 * Switches the automatic adding of new users on or off for one room, with HidesRequestId on; the
 * response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetAutoAddNewUsersToRoomRequest : public Request {
    REQUEST(SetAutoAddNewUsersToRoomRequest, (roomId, Int64), (autoAddNewUsersToRoom, Bool))
    static constexpr bool HidesRequestId = true;
};

class SetAutoAddNewUsersToRoomResponse : public Response {
    RESPONSE(SetAutoAddNewUsersToRoomResponse)
};

} // namespace client_server_protocol
