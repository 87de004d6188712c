/*
 * Defines the video messages declared in the headers of this directory. The two serializer headers
 * are included here because the message headers merely forward-declare those classes, while
 * encoding and decoding a frame needs their full definitions.
 */
#include "CameraSnapshotBroadcast.h"
#include "SvcVideoFrameEvent.h"
#include "SvcVideoFrameEventConfirmationCommand.h"
#include "SvcVideoFrameSerializer.h"
#include "TransmitSvcVideoFrameRequest.h"
#include "TransmitSvcVideoFrameResponse.h"
#include "TransmitVideoFrameRequest.h"
#include "TransmitVideoFrameResponse.h"
#include "VideoFrameEvent.h"
#include "VideoFrameSerializer.h"

namespace client_server_protocol {

DEFINE_MESSAGE(CameraSnapshotBroadcast)
DEFINE_MESSAGE(SvcVideoFrameEvent)
DEFINE_MESSAGE(SvcVideoFrameEventConfirmationCommand)
DEFINE_MESSAGE(TransmitSvcVideoFrameRequest)
DEFINE_MESSAGE(TransmitSvcVideoFrameResponse)
DEFINE_MESSAGE(TransmitVideoFrameRequest)
DEFINE_MESSAGE(TransmitVideoFrameResponse)
DEFINE_MESSAGE(VideoFrameEvent)

} // namespace client_server_protocol
