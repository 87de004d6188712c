/*
 * Declares the data response that reports the outcome of a self-registration as a single error
 * enum.
 */
#pragma once

#include "UserSelfRegistrationError.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSelfRegistrationResponse : public Response {
    DATA_RESPONSE(UserSelfRegistrationResponse, (userSelfRegistrationError, Enum<UserSelfRegistrationError>))
};

} // namespace client_server_protocol
