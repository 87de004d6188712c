#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CallAcceptedEvent : public NetworkMessage {
    EVENT(CallAcceptedEvent, (roomId, Int64), (calleeUserId, Int64), (callerUserId, Int64))
};

} // namespace client_server_protocol
