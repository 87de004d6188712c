#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class StartCallRequest : public Request {
    REQUEST(StartCallRequest, (roomId, Int64), (calleeUserIds, Int64Set))
};

class StartCallResponse : public Response {
    RESPONSE(StartCallResponse)
};

} // namespace client_server_protocol
