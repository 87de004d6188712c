/*
 * Expands the message definitions for the nudge request, response and event.
 */
#include "NudgeEvent.h"
#include "SendNudgeRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(SendNudgeRequest)
DEFINE_MESSAGE(SendNudgeResponse)
DEFINE_MESSAGE(NudgeEvent)

} // namespace client_server_protocol
