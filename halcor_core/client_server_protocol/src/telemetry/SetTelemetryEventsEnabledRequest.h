#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetTelemetryEventsEnabledRequest : public Request {
    REQUEST(SetTelemetryEventsEnabledRequest, (isTelemetryEventsEnabled, Bool))
    void describe(ToStringHelper& text) const;
};

class SetTelemetryEventsEnabledResponse : public Response {
    RESPONSE(SetTelemetryEventsEnabledResponse)
};

} // namespace client_server_protocol
