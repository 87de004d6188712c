/*
 * Declares the request that asks whether a user name is still available.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class IsUserNameAvailableRequest : public Request {
    REQUEST(IsUserNameAvailableRequest, (userName, String))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
