#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Input of the master for the screen of the slave; it may be a password that is being typed.
class RemoteUserInputEvent : public NetworkMessage {
    EVENT(RemoteUserInputEvent, (roomId, Initially<Int64, -1>), (masterUserId, Initially<Int64, -1>),
          (slaveUserId, Initially<Int64, -1>), (eventData, ByteArray))
    static constexpr bool CarriesSecrets = true;
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
