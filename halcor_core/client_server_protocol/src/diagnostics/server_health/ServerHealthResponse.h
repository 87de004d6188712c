/*
 * Carries a health record of the server, its version, the range of protocol versions it supports,
 * and figures on uptime and load.
 */
#pragma once

#include "HalcorServerHealth.h"
#include "core/Message.h"

namespace client_server_protocol {

class ServerHealthSerializer;

class ServerHealthResponse : public Response {
    // The last three fields have a minimum of 8 and follow those that have none.
    DATA_RESPONSE(ServerHealthResponse,
                  (halcorServerHealth, Encoded<HalcorServerHealth, ServerHealthSerializer>),
                  (halcorServerVersion, String), (halcorServerMinProtocolVersion, Int16),
                  (halcorServerMaxProtocolVersion, Int16),
                  (halcorServerUptimeInMillis, WhenAtLeast<8, Int64>),
                  (numberOfTcpConnections, WhenAtLeast<8, Int32>),
                  (numberOfUserSessions, WhenAtLeast<8, Int32>))
};

} // namespace client_server_protocol
