/*
 * Uploads one HalcorVideoFrame, which crosses the wire as a single byte array written by
 * VideoFrameSerializer.
 */
#pragma once

#include "HalcorVideoFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class VideoFrameSerializer;

class TransmitVideoFrameRequest : public Request {
    REQUEST(TransmitVideoFrameRequest, (videoFrame, Encoded<HalcorVideoFrame, VideoFrameSerializer>))
};

} // namespace client_server_protocol
