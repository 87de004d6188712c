/*
 * Announces whose screen sharing has finished, and in which room.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ScreenSharingFinishedEvent : public NetworkMessage {
    EVENT(ScreenSharingFinishedEvent, (roomId, Int64), (screenPublisherUserId, Int64))
};

} // namespace client_server_protocol
