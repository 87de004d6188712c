/*
 * Asks to nudge a set of users in one room; the response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SendNudgeRequest : public Request {
    REQUEST(SendNudgeRequest, (roomId, Int64), (userIds, Int64Set))
};

class SendNudgeResponse : public Response {
    RESPONSE(SendNudgeResponse)
};

} // namespace client_server_protocol
