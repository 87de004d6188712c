/*
 * Asks for ping times, passing a maximum count of them.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class PingTimesRequest : public Request {
    REQUEST(PingTimesRequest, (maxPingTimesCount, Int32))
};

} // namespace client_server_protocol
