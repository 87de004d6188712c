/*
 * Declares the request that grants or withdraws a user's admin role through one flag, and its
 * response.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserAdminRoleRequest : public Request {
    REQUEST(SetUserAdminRoleRequest, (userId, Int64), (isAdmin, Bool))
    static constexpr bool HidesRequestId = true;
};

class SetUserAdminRoleResponse : public Response {
    RESPONSE(SetUserAdminRoleResponse)
};

} // namespace client_server_protocol
