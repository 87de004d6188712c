/*
 * Declares the request for the self-registration requirements; it has no parameters.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSelfRegistrationRequirementsRequest : public Request {
    REQUEST(UserSelfRegistrationRequirementsRequest)
};

} // namespace client_server_protocol
