/*
 * Asks for server crash reports, passing a limit as a number.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ServerCrashReportsRequest : public Request {
    REQUEST(ServerCrashReportsRequest, (limit, Int32))
};

} // namespace client_server_protocol
