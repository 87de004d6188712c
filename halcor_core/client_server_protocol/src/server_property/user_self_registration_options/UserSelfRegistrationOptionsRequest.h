/*
 * Asks for the self-registration options and carries no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSelfRegistrationOptionsRequest : public Request {
    REQUEST(UserSelfRegistrationOptionsRequest)
};

} // namespace client_server_protocol
