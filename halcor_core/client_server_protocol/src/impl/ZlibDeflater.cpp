/*
 * Appends bytes to a buffer as a big-endian length of four bytes and a zlib stream. Each thread
 * keeps one zlib state per method and reuses it.
 */
#include "ZlibDeflater.h"

#include <QtEndian>

#include <zlib.h>

namespace {

// Resetting a stream keeps its compression level, hence one instance for each level.
struct DeflateStream : z_stream {
    explicit DeflateStream(int level) : z_stream{} { deflateInit(this, level); }
    ~DeflateStream() { deflateEnd(this); }
};

} // namespace

void ZlibDeflater::append(QByteArray* output, const QByteArray& bytes, Method method) {
    thread_local DeflateStream deflating(Z_DEFAULT_COMPRESSION);
    thread_local DeflateStream storing(Z_NO_COMPRESSION);
    DeflateStream& stream = method == Method::Deflate ? deflating : storing;
    // Also zeroes total_out, which the final resize relies on.
    deflateReset(&stream);

    // If output holds 10 bytes, the length goes to 10 to 13 and the stream starts at 14.
    const qsizetype start = output->size() + qsizetype(sizeof(quint32));
    output->resize(start + qsizetype(deflateBound(&stream, uLong(bytes.size()))));
    qToBigEndian(quint32(bytes.size()), output->data() + start - sizeof(quint32));
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.constData()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(output->data() + start);
    stream.avail_out = uInt(output->size() - start);
    deflate(&stream, Z_FINISH); // can't fail with so much room
    output->resize(start + qsizetype(stream.total_out));
}
