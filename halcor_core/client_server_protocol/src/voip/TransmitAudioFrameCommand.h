/*
 * Sends an OldHalcorAudioFrame as its sole element, with no request id to match an answer to.
 */
#pragma once

#include "OldHalcorAudioFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class AudioFrameSerializer;

class TransmitAudioFrameCommand : public NetworkMessage {
    EVENT(TransmitAudioFrameCommand, (audioFrame, Encoded<OldHalcorAudioFrame, AudioFrameSerializer>))
};

} // namespace client_server_protocol
