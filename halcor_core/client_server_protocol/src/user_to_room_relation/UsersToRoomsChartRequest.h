#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Carries the checksum of the client's copy of the chart, or nothing when there is no copy.
class UsersToRoomsChartRequest : public Request {
    REQUEST(UsersToRoomsChartRequest, (slaveChartChecksum, ByteArray))
};

} // namespace client_server_protocol
