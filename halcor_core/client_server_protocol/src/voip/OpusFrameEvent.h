/*
 * Delivers a sender's HalcorAudioFrame with its ssrc; the same AudioFrameSerializer also encodes
 * OldHalcorAudioFrame for other messages.
 */
#pragma once

#include "HalcorAudioFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class AudioFrameSerializer;

class OpusFrameEvent : public NetworkMessage {
    EVENT(OpusFrameEvent, (senderUserId, Int64), (ssrc, Int32),
          (audioFrame, Encoded<HalcorAudioFrame, AudioFrameSerializer>))
};

} // namespace client_server_protocol
