/*
 * Carries the new basic permissions for private rooms, without a room id and with HidesRequestId
 * on; the response has no fields.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetBasicPrivateRoomPermissionsRequest : public Request {
    REQUEST(SetBasicPrivateRoomPermissionsRequest,
            (basicPrivateRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
    static constexpr bool HidesRequestId = true;
};

class SetBasicPrivateRoomPermissionsResponse : public Response {
    RESPONSE(SetBasicPrivateRoomPermissionsResponse)
};

} // namespace client_server_protocol
