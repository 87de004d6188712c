#include "ZlibDeflater.h"

#include <QtEndian>

#include <zlib.h>

namespace {

struct Stream : z_stream {
    Stream() : z_stream{} { deflateInit(this, Z_DEFAULT_COMPRESSION); }
    ~Stream() { deflateEnd(this); }
};

} // namespace

QByteArray ZlibDeflater::compress(const QByteArray& bytes) {
    constexpr qsizetype statedLengthSize = 4;
    thread_local Stream stream;
    if (deflateReset(&stream) != Z_OK)
        return QByteArray();

    QByteArray output(statedLengthSize + qsizetype(deflateBound(&stream, uLong(bytes.size()))),
                      Qt::Uninitialized);
    qToBigEndian(quint32(bytes.size()), output.data());
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.constData()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(output.data() + statedLengthSize);
    stream.avail_out = uInt(output.size() - statedLengthSize);
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END)
        return QByteArray();
    output.resize(statedLengthSize + qsizetype(stream.total_out));
    return output;
}
