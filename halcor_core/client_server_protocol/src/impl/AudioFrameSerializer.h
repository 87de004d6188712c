/*
 * Turns audio frames into bytes and back in two forms: a record of encoded data, sequence number
 * and timestamp, and a fixed-header form for OldHalcorAudioFrame.
 */
#pragma once

#include "HalcorAudioFrame.h"
#include "OldHalcorAudioFrame.h"
#include "RecordSerializer.h"

namespace client_server_protocol {

using AudioFrameRecordSerializer = BasicRecordSerializer<
    ReadErrors::Silent, HalcorAudioFrame, Field<ByteArray, &HalcorAudioFrame::encodedData>,
    Field<UInt16, &HalcorAudioFrame::rtpSequenceNumber>, Field<UInt32, &HalcorAudioFrame::rtpTimestamp>>;

// Overloads declared here would hide the inherited ones of the same name, hence the two using
// declarations.
class AudioFrameSerializer : public AudioFrameRecordSerializer {
public:
    using AudioFrameRecordSerializer::fromByteArray;
    using AudioFrameRecordSerializer::toByteArray;

    // Older clients' frames: a fixed header in front of the encoded data.
    static QByteArray toByteArray(const OldHalcorAudioFrame& frame);
    static bool fromByteArray(const QByteArray& bytes, OldHalcorAudioFrame* frame);
};

} // namespace client_server_protocol
