/*
 * Sends new self-registration options as one self-encoded value. The reply is a bare
 * acknowledgement, so the stored options are not echoed in it.
 */
#pragma once

#include "core/Message.h"

#include "UserSelfRegistrationOptions.h"

namespace client_server_protocol {

class SetUserSelfRegistrationOptionsRequest : public Request {
    REQUEST(SetUserSelfRegistrationOptionsRequest,
            (userSelfRegistrationOptions, SelfEncoded<UserSelfRegistrationOptions>))
    static constexpr bool HidesNullMark = true;
};

class SetUserSelfRegistrationOptionsResponse : public Response {
    RESPONSE(SetUserSelfRegistrationOptionsResponse)
};

} // namespace client_server_protocol
