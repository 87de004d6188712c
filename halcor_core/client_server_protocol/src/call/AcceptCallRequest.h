#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AcceptCallRequest : public Request {
    REQUEST(AcceptCallRequest, (roomId, Int64), (callerUserId, Int64))

public:
    static constexpr bool StartsWithRequestText = true;
};

class AcceptCallResponse : public Response {
    RESPONSE(AcceptCallResponse)
};

} // namespace client_server_protocol
