/*
 * Reports whether the sender is idle as a single Bool; the response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetIdleStateRequest : public Request {
    REQUEST(SetIdleStateRequest, (isIdleState, Bool))
};

class SetIdleStateResponse : public Response {
    RESPONSE(SetIdleStateResponse)
};

} // namespace client_server_protocol
