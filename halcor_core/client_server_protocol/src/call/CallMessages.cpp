#include "AcceptCallRequest.h"
#include "CallAcceptedEvent.h"
#include "CallEndedEvent.h"
#include "EndCallRequest.h"
#include "IncomingCallEvent.h"
#include "StartCallRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(AcceptCallRequest)
DEFINE_MESSAGE(AcceptCallResponse)
DEFINE_MESSAGE(CallAcceptedEvent)
DEFINE_MESSAGE(CallEndedEvent)
DEFINE_MESSAGE(EndCallRequest)
DEFINE_MESSAGE(EndCallResponse)
DEFINE_MESSAGE(IncomingCallEvent)
DEFINE_MESSAGE(StartCallRequest)
DEFINE_MESSAGE(StartCallResponse)

} // namespace client_server_protocol
