/*
 * Declares a ping request and its response, neither with data of its own.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UdpPingRequest : public Request {
    REQUEST(UdpPingRequest)
};

class UdpPingResponse : public Response {
    RESPONSE(UdpPingResponse)
};

} // namespace client_server_protocol
