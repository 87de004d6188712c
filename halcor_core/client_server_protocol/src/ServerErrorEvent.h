#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// The refusal of a message that has no response to carry it.
class ServerErrorEvent : public NetworkMessage {
    EVENT(ServerErrorEvent, (explanation, String))
public:
    static const ServerErrorEvent PermissionDenied;
};

} // namespace client_server_protocol
