/*
 * Inflates the zlib stream behind a four-byte length, which is skipped unread. The output grows in
 * steps up to the limit and is returned only if zlib has reported the end of the stream.
 */
#include "ZlibInflater.h"

#include <zlib.h>

#include <algorithm>

namespace {

constexpr qsizetype StatedLengthSize = 4;
constexpr qsizetype FirstBufferSize = 16'384;

struct InflateStream : z_stream {
    InflateStream() : z_stream{} { isReady = inflateInit(this) == Z_OK; }
    ~InflateStream() {
        if (isReady)
            inflateEnd(this);
    }
    bool isReady;
};

} // namespace

QByteArray ZlibInflater::uncompress(const QByteArray& compressed, qsizetype maxUncompressedSize) {
    InflateStream stream;
    if (compressed.size() <= StatedLengthSize || !stream.isReady)
        return QByteArray();
    // The cast only suits the field's type; inflate doesn't write to its input.
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(compressed.constData() + StatedLengthSize));
    stream.avail_in = uInt(compressed.size() - StatedLengthSize);

    QByteArray output;
    int result = Z_OK;
    while (result == Z_OK && output.size() < maxUncompressedSize) {
        const qsizetype written = output.size();
        // Grows fourfold, from 16,384 to 65,536 to 262,144 bytes, until the limit caps it.
        output.resize(std::min(std::max(written * 4, FirstBufferSize), maxUncompressedSize));
        stream.next_out = reinterpret_cast<Bytef*>(output.data() + written);
        stream.avail_out = uInt(output.size() - written);
        result = inflate(&stream, Z_NO_FLUSH);
        // Room left over without the end reached means that the input stops short.
        if (result == Z_OK && stream.avail_out > 0)
            return QByteArray();
    }
    // Reached with Z_OK when the limit is used up before the stream ends.
    if (result != Z_STREAM_END)
        return QByteArray();
    output.resize(qsizetype(stream.total_out));
    return output;
}
