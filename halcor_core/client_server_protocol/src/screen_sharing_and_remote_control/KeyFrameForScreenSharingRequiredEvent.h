/*
 * Signals that a key frame is needed in a room; nobody is named.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class KeyFrameForScreenSharingRequiredEvent : public NetworkMessage {
    EVENT(KeyFrameForScreenSharingRequiredEvent, (roomId, Initially<Int64, -1>))
};

} // namespace client_server_protocol
