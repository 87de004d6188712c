/*
 * Defines the byte form of a video frame as a field list, from coding format and data to timing
 * and auxiliary bytes.
 */
#pragma once

#include "HalcorVideoFrame.h"
#include "RecordSerializer.h"

namespace client_server_protocol {

// Silent, so false is the only sign that a single frame couldn't be read.
class VideoFrameSerializer
    : public BasicRecordSerializer<
          ReadErrors::Silent, HalcorVideoFrame,
          Field<Enum<VideoCodingFormat>, &HalcorVideoFrame::videoCodingFormat>,
          Field<ByteArray, &HalcorVideoFrame::encodedData>, Field<Int32, &HalcorVideoFrame::streamIndex>,
          Field<Bool, &HalcorVideoFrame::isKeyFrame>, Field<Int64, &HalcorVideoFrame::duration>,
          Field<Int64, &HalcorVideoFrame::presentationTimestamp>,
          Field<Int64, &HalcorVideoFrame::decompressionTimestamp>,
          Field<Size, &HalcorVideoFrame::timestampsTimeBase>,
          Field<ByteArray, &HalcorVideoFrame::auxiliaryData>> {};

} // namespace client_server_protocol
