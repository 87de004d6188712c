/*
 * Answers PresenceStatusesRequest with the same map type that PresenceStatusChangedEvent uses.
 */
#pragma once

#include "PresenceStatuses.h"
#include "core/Message.h"

namespace client_server_protocol {

class PresenceStatusesResponse : public Response {
    DATA_RESPONSE(PresenceStatusesResponse, (presenceStatuses, PresenceStatuses))
};

} // namespace client_server_protocol
