/*
 * Declares a request that carries nothing beyond its request id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ServerHealthRequest : public Request {
    REQUEST(ServerHealthRequest)
};

} // namespace client_server_protocol
