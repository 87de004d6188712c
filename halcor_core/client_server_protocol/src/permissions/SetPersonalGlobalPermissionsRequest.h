/*
 * Carries a user id and the personal global permissions to set for that user, with the
 * HidesRequestId flag on; the response has no fields.
 */
#pragma once

#include "GlobalPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetPersonalGlobalPermissionsRequest : public Request {
    REQUEST(SetPersonalGlobalPermissionsRequest, (userId, Int64),
            (personalGlobalPermissions, CheckedSelfEncoded<GlobalPermissions>))
    static constexpr bool HidesRequestId = true;
};

class SetPersonalGlobalPermissionsResponse : public Response {
    RESPONSE(SetPersonalGlobalPermissionsResponse)
};

} // namespace client_server_protocol
