/*
 * Accepts an invitation, named by room and sender; the response lists no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AcceptInviteRequest : public Request {
    REQUEST(AcceptInviteRequest, (roomId, Int64), (senderUserId, Int64))
};

class AcceptInviteResponse : public Response {
    RESPONSE(AcceptInviteResponse)
};

} // namespace client_server_protocol
