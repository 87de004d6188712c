/*
 * Answers BasicPublicRoomPermissionsRequest with one RoomPermissions value, which is not tied to a
 * room id.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class BasicPublicRoomPermissionsResponse : public Response {
    DATA_RESPONSE(BasicPublicRoomPermissionsResponse,
                  (basicPublicRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
};

} // namespace client_server_protocol
