/*
 * Declares the data response that tells whether self-registration is enabled and whether it
 * requires email verification.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSelfRegistrationRequirementsResponse : public Response {
    DATA_RESPONSE(UserSelfRegistrationRequirementsResponse, (isUserSelfRegistrationEnabled, Bool),
                  (isEmailVerificationRequired, Bool))
};

} // namespace client_server_protocol
