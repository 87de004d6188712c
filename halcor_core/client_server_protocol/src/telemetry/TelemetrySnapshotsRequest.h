/*
 * Asks for telemetry snapshots and passes a maximum count.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TelemetrySnapshotsRequest : public Request {
    REQUEST(TelemetrySnapshotsRequest, (maxSnapshotsCount, Int32))
};

} // namespace client_server_protocol
