/*
 * Declares the request that sets the status of the user with the given id, and its response
 * without fields.
 */
#pragma once

#include "UserStatus.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetUserStatusRequest : public Request {
    REQUEST(SetUserStatusRequest, (userId, Int64), (userStatus, Enum<UserStatus>))
    static constexpr bool HidesRequestId = true;
};

class SetUserStatusResponse : public Response {
    RESPONSE(SetUserStatusResponse)
};

} // namespace client_server_protocol
