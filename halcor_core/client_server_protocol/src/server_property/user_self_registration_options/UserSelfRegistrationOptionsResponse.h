/*
 * Answers with one UserSelfRegistrationOptions value, in the same encoding as the set request.
 */
#pragma once

#include "core/Message.h"

#include "UserSelfRegistrationOptions.h"

namespace client_server_protocol {

class UserSelfRegistrationOptionsResponse : public Response {
    RESPONSE(UserSelfRegistrationOptionsResponse,
             (userSelfRegistrationOptions, SelfEncoded<UserSelfRegistrationOptions>))
};

} // namespace client_server_protocol
