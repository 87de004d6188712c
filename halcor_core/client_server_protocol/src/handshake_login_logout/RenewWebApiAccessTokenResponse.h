#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Without a token when the target user does not exist.
class RenewWebApiAccessTokenResponse : public Response {
    DATA_RESPONSE(RenewWebApiAccessTokenResponse, (webApiAccessToken, ByteArray))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
