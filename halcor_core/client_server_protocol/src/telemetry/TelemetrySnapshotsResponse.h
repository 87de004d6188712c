#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// The snapshots themselves travel as events.
class TelemetrySnapshotsResponse : public Response {
    DATA_RESPONSE(TelemetrySnapshotsResponse)
};

} // namespace client_server_protocol
