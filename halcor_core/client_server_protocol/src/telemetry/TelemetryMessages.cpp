/*
 * Generates the code of the telemetry messages from the fields declared in their headers, with no
 * special handling for any of them.
 */
#include "SetTelemetryEventsEnabledRequest.h"
#include "TelemetrySnapshotEvent.h"
#include "TelemetrySnapshotsRequest.h"
#include "TelemetrySnapshotsResponse.h"

namespace client_server_protocol {

DEFINE_MESSAGE(SetTelemetryEventsEnabledRequest)
DEFINE_MESSAGE(SetTelemetryEventsEnabledResponse)
DEFINE_MESSAGE(TelemetrySnapshotEvent)
DEFINE_MESSAGE(TelemetrySnapshotsRequest)
DEFINE_MESSAGE(TelemetrySnapshotsResponse)

} // namespace client_server_protocol
