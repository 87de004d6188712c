/*
 * Carries one screen video frame to receivers, with its room and publisher; the bytes are shown by
 * length.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ScreenVideoFrameEvent : public NetworkMessage {
    EVENT(ScreenVideoFrameEvent, (roomId, Int64), (screenPublisherUserId, Int64),
          (screenVideoFrameData, ShownByLength<ByteArray>))
};

} // namespace client_server_protocol
