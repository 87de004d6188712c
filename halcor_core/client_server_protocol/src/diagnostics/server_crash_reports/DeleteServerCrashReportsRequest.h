/*
 * Declares a request without parameters and a response that tells only whether it succeeded or
 * failed.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteServerCrashReportsRequest : public Request {
    REQUEST(DeleteServerCrashReportsRequest)
};

class DeleteServerCrashReportsResponse : public Response {
    RESPONSE(DeleteServerCrashReportsResponse)
};

} // namespace client_server_protocol
