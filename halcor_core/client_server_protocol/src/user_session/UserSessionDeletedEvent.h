/*
 * Declares the event that names a deleted session by its id hash.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSessionDeletedEvent : public NetworkMessage {
    EVENT(UserSessionDeletedEvent, (userSessionIdHash, ByteArray))
};

} // namespace client_server_protocol
