/*
 * Carries the new basic permissions for public rooms, without a room id and with HidesRequestId
 * on; the response has no fields.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetBasicPublicRoomPermissionsRequest : public Request {
    REQUEST(SetBasicPublicRoomPermissionsRequest,
            (basicPublicRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
    static constexpr bool HidesRequestId = true;
};

class SetBasicPublicRoomPermissionsResponse : public Response {
    RESPONSE(SetBasicPublicRoomPermissionsResponse)
};

} // namespace client_server_protocol
