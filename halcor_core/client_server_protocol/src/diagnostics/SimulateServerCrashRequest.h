#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Tries out how crashes are reported: 0 in the thread that handles the request, 1 in a new one.
class SimulateServerCrashRequest : public Request {
    REQUEST(SimulateServerCrashRequest, (crashThreadType, Int8))
};

class SimulateServerCrashResponse : public Response {
    RESPONSE(SimulateServerCrashResponse)
};

} // namespace client_server_protocol
