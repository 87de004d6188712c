#pragma once

#include "HalcorAudioFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class AudioFrameSerializer;

// Room -1 stands for every room to which the sender streams audio.
class TransmitOpusFrameCommand : public NetworkMessage {
    EVENT(TransmitOpusFrameCommand, (roomId, Initially<Int64, -1>),
          (audioFrame, Encoded<HalcorAudioFrame, AudioFrameSerializer>))
};

} // namespace client_server_protocol
