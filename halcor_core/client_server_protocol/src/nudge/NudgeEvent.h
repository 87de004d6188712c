/*
 * Tells which user sent a nudge and in which room.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class NudgeEvent : public NetworkMessage {
    EVENT(NudgeEvent, (roomId, Int64), (senderUserId, Int64))
};

} // namespace client_server_protocol
