/*
 * Declares the data response that answers with one availability flag.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class IsUserNameAvailableResponse : public Response {
    DATA_RESPONSE(IsUserNameAvailableResponse, (isUserNameAvailable, Bool))
};

} // namespace client_server_protocol
