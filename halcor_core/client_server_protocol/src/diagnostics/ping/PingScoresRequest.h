/*
 * Declares a request that carries nothing beyond its request id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class PingScoresRequest : public Request {
    REQUEST(PingScoresRequest)
};

} // namespace client_server_protocol
