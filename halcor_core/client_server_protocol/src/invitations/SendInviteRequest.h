/*
 * Invites a recipient to a room; the response lists no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SendInviteRequest : public Request {
    REQUEST(SendInviteRequest, (roomId, Int64), (recipientUserId, Int64))
};

class SendInviteResponse : public Response {
    RESPONSE(SendInviteResponse)
};

} // namespace client_server_protocol
