#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Tells the server, too, how long the client's previous ping took.
class TcpPingRequest : public Request {
    REQUEST(TcpPingRequest, (clientTimestampUtcInMillis, Int64),
            (previousRoundTripTimeInMillis, Optional<Int16>))
};

} // namespace client_server_protocol
