/*
 * Declares the response to a password change, carrying the user's id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserPasswordResponse : public Response {
    RESPONSE(SetUserPasswordResponse, (userId, Int64))
};

} // namespace client_server_protocol
