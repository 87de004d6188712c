#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// No redirect travels as an empty host and port 0.
struct RedirectAddress : HostAndPort {
    static bool read(const ArgList& args, qint64 index, HostPort* address);
};

class HandshakeResponse : public Response {
    RESPONSE(HandshakeResponse, (minProtocolVersionSupportedByServer, Int16),
             (maxProtocolVersionSupportedByServer, Int16), (redirectHostPort, RedirectAddress),
             (serverId, Optional<ByteArray>), (networkMessageTypesSupportedByServer, Optional<Int16Set>))
};

} // namespace client_server_protocol
