/*
 * Asks for a web API access token for a given user and expiry time.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RenewWebApiAccessTokenRequest : public Request {
    REQUEST(RenewWebApiAccessTokenRequest, (targetUserId, Int64), (expireUtcInMillis, Int64))
};

} // namespace client_server_protocol
