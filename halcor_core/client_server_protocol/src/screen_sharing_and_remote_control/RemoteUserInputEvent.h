#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Input of the master for the screen of the slave.
class RemoteUserInputEvent : public NetworkMessage {
    EVENT(RemoteUserInputEvent, (roomId, Initially<Int64, -1>), (masterUserId, Initially<Int64, -1>),
          (slaveUserId, Initially<Int64, -1>), (eventData, ByteArray))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
