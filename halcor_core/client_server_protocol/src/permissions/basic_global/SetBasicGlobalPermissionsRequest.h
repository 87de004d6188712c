/*
 * Carries the new basic global permissions without any user or room id, with HidesRequestId on;
 * the response has no fields.
 */
#pragma once

#include "GlobalPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetBasicGlobalPermissionsRequest : public Request {
    REQUEST(SetBasicGlobalPermissionsRequest, (basicGlobalPermissions, CheckedSelfEncoded<GlobalPermissions>))
    static constexpr bool HidesRequestId = true;
};

class SetBasicGlobalPermissionsResponse : public Response {
    RESPONSE(SetBasicGlobalPermissionsResponse)
};

} // namespace client_server_protocol
