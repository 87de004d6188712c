/*
 * Carries one PresenceStatus value, sent as an enum and without a user id; the response has no
 * fields.
 */
#pragma once

#include "PresenceStatus.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetPresenceStatusRequest : public Request {
    REQUEST(SetPresenceStatusRequest, (presenceStatus, Enum<PresenceStatus>))
};

class SetPresenceStatusResponse : public Response {
    RESPONSE(SetPresenceStatusResponse)
};

} // namespace client_server_protocol
