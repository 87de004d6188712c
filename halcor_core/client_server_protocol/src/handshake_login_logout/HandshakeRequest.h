#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Old clients leave it out, which still makes an address, though an invalid one.
struct OptionalServerAddress : Optional<HostAndPort> {
    static HostPort absent() { return HostPort(QString(), 0); }
};

class HandshakeRequest : public Request {
    REQUEST(HandshakeRequest, (clientProtocolVersion, Int32), (halcorServerHostPort, OptionalServerAddress),
            (networkMessageTypesSupportedByClient, Optional<Int16Set>))
};

} // namespace client_server_protocol
