/*
 * Declares the response to a rename, carrying the user's id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserNameResponse : public Response {
    RESPONSE(SetUserNameResponse, (userId, Int64))
};

} // namespace client_server_protocol
