#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Replaces the user's password by a temporary one, which the response tells.
class ForceUserToChangeItsPasswordRequest : public Request {
    REQUEST(ForceUserToChangeItsPasswordRequest, (userId, Int64))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
