/*
 * Delivers a sender's OldHalcorAudioFrame with its audio channel; OpusFrameEvent does the same for
 * the HalcorAudioFrame class.
 */
#pragma once

#include "OldHalcorAudioFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class AudioFrameSerializer;

class AudioFrameEvent : public NetworkMessage {
    EVENT(AudioFrameEvent, (senderUserId, Int64), (audioChannelId, Int32),
          (audioFrame, Encoded<OldHalcorAudioFrame, AudioFrameSerializer>))
};

} // namespace client_server_protocol
