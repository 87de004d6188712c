/*
 * Expands DEFINE_MESSAGE for the presence status and idle state messages; NetworkMessageUtil.h is
 * included because PresenceStatuses.h only forward-declares that class, which its map type names
 * as encoder.
 */
#include "NetworkMessageUtil.h"
#include "PresenceStatusChangedEvent.h"
#include "PresenceStatusesRequest.h"
#include "PresenceStatusesResponse.h"
#include "SetIdleStateRequest.h"
#include "SetPresenceStatusRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(PresenceStatusesRequest)
DEFINE_MESSAGE(PresenceStatusesResponse)
DEFINE_MESSAGE(PresenceStatusChangedEvent)
DEFINE_MESSAGE(SetIdleStateRequest)
DEFINE_MESSAGE(SetIdleStateResponse)
DEFINE_MESSAGE(SetPresenceStatusRequest)
DEFINE_MESSAGE(SetPresenceStatusResponse)

} // namespace client_server_protocol
