/*
 * Turns telemetry events on or off by one flag; the reply has no fields, so it does not repeat the
 * new state.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetTelemetryEventsEnabledRequest : public Request {
    REQUEST(SetTelemetryEventsEnabledRequest, (isTelemetryEventsEnabled, Bool))
    static constexpr bool HidesRequestId = true;
};

class SetTelemetryEventsEnabledResponse : public Response {
    RESPONSE(SetTelemetryEventsEnabledResponse)
};

} // namespace client_server_protocol
