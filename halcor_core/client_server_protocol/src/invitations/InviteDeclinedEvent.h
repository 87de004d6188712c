/*
 * Reports a declined invitation by its room and recipient.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class InviteDeclinedEvent : public NetworkMessage {
    EVENT(InviteDeclinedEvent, (roomId, Int64), (recipientUserId, Int64))
};

} // namespace client_server_protocol
