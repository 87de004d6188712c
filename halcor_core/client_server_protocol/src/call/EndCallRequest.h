#pragma once

#include "call/CallEndReason.h"
#include "core/Message.h"

namespace client_server_protocol {

class EndCallRequest : public Request {
    REQUEST(EndCallRequest, (roomId, Int64), (callerUserId, Int64), (callEndReason, Enum<CallEndReason>))

public:
    static constexpr bool StartsWithRequestText = true;
};

class EndCallResponse : public Response {
    RESPONSE(EndCallResponse)
};

} // namespace client_server_protocol
