/*
 * Carries a room id and the permissions specific to that room, but no user id; HidesRequestId is
 * on and the response has no fields.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetSpecificRoomPermissionsRequest : public Request {
    REQUEST(SetSpecificRoomPermissionsRequest, (roomId, Int64),
            (specificRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
    static constexpr bool HidesRequestId = true;
};

class SetSpecificRoomPermissionsResponse : public Response {
    RESPONSE(SetSpecificRoomPermissionsResponse)
};

} // namespace client_server_protocol
