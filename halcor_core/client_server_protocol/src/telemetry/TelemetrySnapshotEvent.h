/*
 * Event that carries one TelemetrySnapshot, so several snapshots take several events.
 */
#pragma once

#include "core/Message.h"

#include "TelemetrySnapshot.h"

namespace client_server_protocol {

class TelemetrySnapshotEvent : public NetworkMessage {
    EVENT(TelemetrySnapshotEvent, (telemetrySnapshot, SelfEncoded<TelemetrySnapshot>))
};

} // namespace client_server_protocol
