#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// From a client that starts or stops typing, relayed to the room as it came.
class TypingStateBroadcast : public NetworkMessage {
    EVENT(TypingStateBroadcast, (userId, Int64), (roomId, Int64), (isTyping, Bool),
          (editingTextMessageId, Initially<Optional<Int64, -1>, -1>), (extraValue, Optional<Int64, -1>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
