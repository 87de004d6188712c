#pragma once

#include "core/Message.h"

#include "ServerPushNotificationOptions.h"

namespace client_server_protocol {

// Carries the options without the private key.
class ServerPushNotificationOptionsResponse : public Response {
    RESPONSE(ServerPushNotificationOptionsResponse,
             (serverPushNotificationOptions, SelfEncoded<ServerPushNotificationOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
