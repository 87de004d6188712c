#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class IncomingCallEvent : public NetworkMessage {
    EVENT(IncomingCallEvent, (roomId, Int64), (callerUserId, Int64))
};

} // namespace client_server_protocol
