/*
 * Returns the log-in status together with the new session's id, which is why it is marked as
 * carrying secrets.
 */
#pragma once

#include "LoginResponseStatus.h"
#include "core/Message.h"

namespace client_server_protocol {

class LoginResponse : public Response {
    DATA_RESPONSE(LoginResponse, (status, Enum<LoginResponseStatus>), (userSessionId, ByteArray),
                  (userId, Optional<Int64, -1>), (isCloudModeEnabled, Optional<Bool>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
