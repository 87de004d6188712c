/*
 * Declares the request with which a user registers, sending name, password, email address and
 * verification code together.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSelfRegistrationRequest : public Request {
    REQUEST(UserSelfRegistrationRequest, (userName, String), (password, ShownBySize<String>),
            (emailAddress, String), (verificationCode, String))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
