/*
 * Event that carries a DirectoryServerOptions value, encoded by that type itself and flagged as
 * holding secrets.
 */
#pragma once

#include "core/Message.h"

#include "DirectoryServerOptions.h"

namespace client_server_protocol {

class DirectoryServerOptionsChangedEvent : public NetworkMessage {
    EVENT(DirectoryServerOptionsChangedEvent, (directoryServerOptions, SelfEncoded<DirectoryServerOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
