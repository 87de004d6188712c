/*
 * Applies DEFINE_MESSAGE once to each of the nine invitation messages: requests, responses and
 * events. A new invitation message needs its own line here besides its header.
 */
#include "AcceptInviteRequest.h"
#include "DeclineInviteRequest.h"
#include "InviteAcceptedEvent.h"
#include "InviteDeclinedEvent.h"
#include "InviteReceivedEvent.h"
#include "SendInviteRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(AcceptInviteRequest)
DEFINE_MESSAGE(AcceptInviteResponse)
DEFINE_MESSAGE(DeclineInviteRequest)
DEFINE_MESSAGE(DeclineInviteResponse)
DEFINE_MESSAGE(InviteAcceptedEvent)
DEFINE_MESSAGE(InviteDeclinedEvent)
DEFINE_MESSAGE(InviteReceivedEvent)
DEFINE_MESSAGE(SendInviteRequest)
DEFINE_MESSAGE(SendInviteResponse)

} // namespace client_server_protocol
