#pragma once

#include "call/CallEndReason.h"
#include "core/Message.h"

namespace client_server_protocol {

// When the server ends a call, the ender is the callee who could not be called.
class CallEndedEvent : public NetworkMessage {
    EVENT(CallEndedEvent, (roomId, Int64), (callEnderUserId, Int64), (callEndReason, Enum<CallEndReason>),
          (callerUserId, Int64))
};

} // namespace client_server_protocol
