/*
 * Answers BasicGlobalPermissionsRequest with one data field that holds the whole GlobalPermissions
 * value.
 */
#pragma once

#include "GlobalPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class BasicGlobalPermissionsResponse : public Response {
    DATA_RESPONSE(BasicGlobalPermissionsResponse,
                  (basicGlobalPermissions, CheckedSelfEncoded<GlobalPermissions>))
};

} // namespace client_server_protocol
