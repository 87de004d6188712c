/*
 * Defines the voice messages; AudioFrameSerializer.h is included here since the headers merely
 * forward-declare the serializer that turns both audio frame classes into bytes.
 */
#include "AudioFrameEvent.h"
#include "AudioFrameSerializer.h"
#include "OpusFrameEvent.h"
#include "SetVoIPDeviceTokenRequest.h"
#include "TransmitAudioFrameCommand.h"
#include "TransmitOpusFrameCommand.h"

namespace client_server_protocol {

DEFINE_MESSAGE(AudioFrameEvent)
DEFINE_MESSAGE(OpusFrameEvent)
DEFINE_MESSAGE(SetVoIPDeviceTokenRequest)
DEFINE_MESSAGE(SetVoIPDeviceTokenResponse)
DEFINE_MESSAGE(TransmitAudioFrameCommand)
DEFINE_MESSAGE(TransmitOpusFrameCommand)

} // namespace client_server_protocol
