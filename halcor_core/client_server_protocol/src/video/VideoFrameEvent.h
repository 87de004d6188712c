/*
 * Delivers a sender's HalcorVideoFrame; empty frame bytes read as a null frame, while damaged ones
 * refuse the event.
 */
#pragma once

#include "HalcorVideoFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class VideoFrameSerializer;

class VideoFrameEvent : public NetworkMessage {
    EVENT(VideoFrameEvent, (senderUserId, Int64),
          (videoFrame, Encoded<HalcorVideoFrame, VideoFrameSerializer>))
};

} // namespace client_server_protocol
