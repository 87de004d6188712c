#pragma once

#include "UsersToRoomsChart.h"
#include "core/Message.h"

namespace client_server_protocol {

class UsersToRoomsChartSerializer;

// A null chart tells the client that its copy is up to date.
class UsersToRoomsChartResponse : public Response {
    DATA_RESPONSE(UsersToRoomsChartResponse, (chart, Encoded<UsersToRoomsChart, UsersToRoomsChartSerializer>))
};

} // namespace client_server_protocol
