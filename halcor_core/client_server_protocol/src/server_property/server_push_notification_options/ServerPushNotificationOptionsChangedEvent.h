/*
 * Event that brings a ServerPushNotificationOptions value to its receiver, flagged as holding
 * secrets like the response with the same options.
 */
#pragma once

#include "core/Message.h"

#include "ServerPushNotificationOptions.h"

namespace client_server_protocol {

class ServerPushNotificationOptionsChangedEvent : public NetworkMessage {
    EVENT(ServerPushNotificationOptionsChangedEvent,
          (serverPushNotificationOptions, SelfEncoded<ServerPushNotificationOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
