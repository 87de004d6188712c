/*
 * Converts audio frames to and from a flat layout: a fixed start, timestamp, sequence number, then
 * the encoded sound up to the end. A null frame and an empty array stand for each other.
 */
#include "AudioFrameSerializer.h"

#include "ByteArrayWriter.h"

#include <QtEndian>

namespace client_server_protocol {

namespace {

// Only the first byte is looked at when a frame is read.
constexpr char OldFrameStart[] = "\x01\x01\x80\xBB\x01\x0A"; // and a zero byte
// Includes the zero that ends the literal: 6 + 1 = 7 bytes.
constexpr qsizetype OldFrameStartSize = sizeof(OldFrameStart);
// Two 64-bit numbers follow the start: 7 + 16 = 23.
constexpr qsizetype OldFrameHeaderSize = OldFrameStartSize + 16;

} // namespace

QByteArray AudioFrameSerializer::toByteArray(const OldHalcorAudioFrame& frame) {
    if (frame.isNull())
        return QByteArray();
    ByteArrayWriter writer;
    writer.reserve(OldFrameHeaderSize + frame.encodedData().size());
    // Wraps the constant without copying, which works because the array lives as long as the
    // program.
    writer.writeByteArray(QByteArray::fromRawData(OldFrameStart, OldFrameStartSize));
    writer.writeInt64(frame.timestampUtcMillis());
    writer.writeInt64(frame.sequenceNumber());
    writer.writeByteArray(frame.encodedData());
    return writer.data();
}

bool AudioFrameSerializer::fromByteArray(const QByteArray& bytes, OldHalcorAudioFrame* frame) {
    if (bytes.isEmpty()) {
        *frame = OldHalcorAudioFrame();
        return true;
    }
    // Exactly 23 bytes pass and give a frame without sound data.
    if (bytes.size() < OldFrameHeaderSize || bytes.at(0) != OldFrameStart[0])
        return false;
    // The timestamp lies at byte 7 and the sequence number at 15; the constructor takes them in
    // the opposite order.
    const char* numbers = bytes.constData() + OldFrameStartSize;
    *frame = OldHalcorAudioFrame(bytes.mid(OldFrameHeaderSize), qFromLittleEndian<qint64>(numbers + 8),
                                 qFromLittleEndian<qint64>(numbers));
    return true;
}

} // namespace client_server_protocol
