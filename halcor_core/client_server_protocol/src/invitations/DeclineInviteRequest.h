/*
 * Declines an invitation, named by room and sender; the response lists no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeclineInviteRequest : public Request {
    REQUEST(DeclineInviteRequest, (roomId, Int64), (senderUserId, Int64))
};

class DeclineInviteResponse : public Response {
    RESPONSE(DeclineInviteResponse)
};

} // namespace client_server_protocol
