/*
 * Asks for the push notification options without any field.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ServerPushNotificationOptionsRequest : public Request {
    REQUEST(ServerPushNotificationOptionsRequest)
};

} // namespace client_server_protocol
