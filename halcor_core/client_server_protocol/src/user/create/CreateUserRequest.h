/*
 * Declares the request that creates a user from name, password and properties; the password is
 * shown by its length, not its text.
 */
#pragma once

#include "UserProperties.h"
#include "core/Message.h"

namespace client_server_protocol {

class CreateUserRequest : public Request {
    REQUEST(CreateUserRequest, (userName, String), (password, ShownByLength<String>),
            (userProperties, SelfEncoded<UserProperties>))
    static constexpr bool HidesRequestId = true;
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
