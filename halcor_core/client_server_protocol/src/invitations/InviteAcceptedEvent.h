/*
 * Reports an accepted invitation by its room and recipient.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class InviteAcceptedEvent : public NetworkMessage {
    EVENT(InviteAcceptedEvent, (roomId, Int64), (recipientUserId, Int64))
};

} // namespace client_server_protocol
