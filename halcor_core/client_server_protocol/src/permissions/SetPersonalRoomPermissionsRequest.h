/*
 * Carries the personal permissions of one user in one room; the request declares its own
 * describe(), defined in PermissionMessages.cpp, and the response has no fields.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetPersonalRoomPermissionsRequest : public Request {
    REQUEST(SetPersonalRoomPermissionsRequest, (userId, Int64), (roomId, Int64),
            (personalRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
    void describe(ToStringHelper& text) const;
};

class SetPersonalRoomPermissionsResponse : public Response {
    RESPONSE(SetPersonalRoomPermissionsResponse)
};

} // namespace client_server_protocol
