/*
 * Declares the log-out request and its response, neither with data of its own.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class LogoutRequest : public Request {
    REQUEST(LogoutRequest)
};

class LogoutResponse : public Response {
    RESPONSE(LogoutResponse)
};

} // namespace client_server_protocol
