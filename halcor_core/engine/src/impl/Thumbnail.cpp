#include "Thumbnail.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>

namespace engine_impl {

namespace {

constexpr qint64 MaxPixelsInMemory = 16 * 1024 * 1024;

enum JpegMarker : uchar {
    HuffmanTables = 0xc4,
    Extension = 0xc8,
    FirstRestart = 0xd0,
    EndOfImage = 0xd9,
    StartOfScan = 0xda,
    ArithmeticTables = 0xcc,
};

bool isStartOfFrame(uchar marker) {
    return marker >= 0xc0 && marker < FirstRestart && marker != HuffmanTables && marker != Extension &&
           marker != ArithmeticTables;
}

bool hasSegment(uchar marker) {
    return marker >= 0xc0 && (marker < FirstRestart || marker > EndOfImage);
}

// The position behind the next marker, -1 at the end. Skips the data of scans, too.
qsizetype findMarker(QByteArrayView bytes, qsizetype from) {
    for (;;) {
        from = bytes.indexOf('\xff', from);
        while (from != -1 && from < bytes.size() && bytes[from] == '\xff')
            ++from;
        if (from == -1 || from == bytes.size())
            return -1;
        if (bytes[from++] != 0) // a zero stands behind each 0xff that is data
            return from;
    }
}

// Usually a JPEG is decoded row by row, and straight to a small size. One that comes in several
// scans has to be in memory whole, and each scan goes over all of it.
bool isJpegTooCostly(QByteArrayView bytes) {
    constexpr int MaxScans = 100;
    qint64 pixelCount = 0;
    uchar componentCount = 0;
    bool isProgressive = false;
    int scanCount = 0;
    for (qsizetype position = 0; (position = findMarker(bytes, position)) != -1;) {
        const auto marker = uchar(bytes[position - 1]);
        if (marker == EndOfImage)
            break;
        if (!hasSegment(marker))
            continue;
        const QByteArrayView segment = bytes.sliced(position);
        if (segment.size() < 8)
            break;
        if (isStartOfFrame(marker)) {
            pixelCount = qint64(qFromBigEndian<quint16>(segment.data() + 3)) *
                         qFromBigEndian<quint16>(segment.data() + 5);
            componentCount = uchar(segment[7]);
            isProgressive = marker % 4 == 2;
        }
        if (marker == StartOfScan) {
            const bool isWholeInMemory = isProgressive || uchar(segment[2]) < componentCount;
            if (++scanCount > MaxScans || (isWholeInMemory && pixelCount > MaxPixelsInMemory))
                return true;
        }
        position += qFromBigEndian<quint16>(segment.data());
    }
    return false;
}

} // namespace

QByteArray makeThumbnail(const QByteArray& imageData) {
    QBuffer source;
    source.setData(imageData);
    source.open(QIODevice::ReadOnly);
    QImageReader reader(&source);
    const QSize size = reader.size();
    if (reader.format() == "jpeg" ? isJpegTooCostly(imageData)
                                  : qint64(size.width()) * size.height() > MaxPixelsInMemory)
        return QByteArray();
    reader.setScaledSize(QSize(64, 64));
    QBuffer thumbnail;
    if (const QImage image = reader.read(); !image.isNull())
        image.save(&thumbnail, "JPEG");
    return thumbnail.data();
}

} // namespace engine_impl
