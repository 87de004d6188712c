#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class HandshakeRequest : public Request {
    REQUEST(HandshakeRequest, (clientProtocolVersion, Int32), (halcorServerHostPort, HostAndPort),
            (networkMessageTypesSupportedByClient, Int16Set))
};

} // namespace client_server_protocol
