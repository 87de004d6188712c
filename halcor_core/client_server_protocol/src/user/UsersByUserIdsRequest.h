/*
 * Declares the request that asks for users by a set of ids.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UsersByUserIdsRequest : public Request {
    REQUEST(UsersByUserIdsRequest, (userIds, Int64Set))
};

} // namespace client_server_protocol
