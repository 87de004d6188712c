/*
 * Answers a ping with a client timestamp and, optionally, the server's own.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TcpPingResponse : public Response {
    DATA_RESPONSE(TcpPingResponse, (clientTimestampUtcInMillis, Int64),
                  (serverTimestampUtcInMillis, Optional<Int64>))
};

} // namespace client_server_protocol
