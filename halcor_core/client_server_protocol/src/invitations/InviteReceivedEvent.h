/*
 * Reports a received invitation by its room and sender.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class InviteReceivedEvent : public NetworkMessage {
    EVENT(InviteReceivedEvent, (roomId, Int64), (senderUserId, Int64))
};

} // namespace client_server_protocol
