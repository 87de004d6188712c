/*
 * Declares the request that gives the user with this id a new name.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserNameRequest : public Request {
    REQUEST(SetUserNameRequest, (userId, Int64), (userName, String))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
