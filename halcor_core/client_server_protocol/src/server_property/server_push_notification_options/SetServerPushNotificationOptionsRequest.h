#pragma once

#include "core/Message.h"

#include "ServerPushNotificationOptions.h"

namespace client_server_protocol {

// An empty private key leaves the stored one in place.
class SetServerPushNotificationOptionsRequest : public Request {
    REQUEST(SetServerPushNotificationOptionsRequest,
            (serverPushNotificationOptions, SelfEncoded<ServerPushNotificationOptions>))
    static constexpr bool CarriesSecrets = true;
    static constexpr bool HidesNullMark = true;
};

class SetServerPushNotificationOptionsResponse : public Response {
    RESPONSE(SetServerPushNotificationOptionsResponse)
};

} // namespace client_server_protocol
