#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Binds the connection to a user session from an earlier log-in.
class InitConnectionRequest : public Request {
    REQUEST(InitConnectionRequest, (userSessionId, ByteArray))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
