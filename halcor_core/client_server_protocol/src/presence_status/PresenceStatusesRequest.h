#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Without user ids it asks for everyone whom the sender may see.
class PresenceStatusesRequest : public Request {
    REQUEST(PresenceStatusesRequest, (userIds, Optional<Int64Set>))
};

} // namespace client_server_protocol
