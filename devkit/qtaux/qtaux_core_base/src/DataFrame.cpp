#include "DataFrame.h"

#include <QDebug>
#include <QtEndian>

namespace {

constexpr qsizetype SignatureSize = sizeof(DataFrame::DataFrameSignature) - 1;

// The sum is 31 * sum + byte for every byte. Four bytes a step do not wait for each
// other's multiplication, which doubles the speed.
qint32 checksumOf(QByteArrayView data) {
    const auto* byte = reinterpret_cast<const qint8*>(data.data());
    const auto* const end = byte + data.size();
    constexpr quint32 factor = 31;
    quint32 sum = 0;
    for (; end - byte >= 4; byte += 4)
        sum = sum * (factor * factor * factor * factor) + quint32(byte[0]) * (factor * factor * factor) +
              quint32(byte[1]) * (factor * factor) + quint32(byte[2]) * factor + quint32(byte[3]);
    for (; byte < end; ++byte)
        sum = sum * factor + quint32(*byte);
    return qint32(sum);
}

} // namespace

QByteArray DataFrame::toByteArray() const {
    QByteArray frame;
    frame.reserve(HeaderSize + m_data.size());
    frame.resize(HeaderSize);
    frame.append(m_data);
    writeHeader(&frame);
    return frame;
}

void DataFrame::writeHeader(QByteArray* frame) {
    const QByteArrayView data = QByteArrayView(*frame).sliced(HeaderSize);
    char* const header = frame->data();
    std::copy_n(DataFrameSignature, SignatureSize, header);
    qToLittleEndian(qint32(data.size()), header + SignatureSize);
    qToLittleEndian(checksumOf(data), header + SignatureSize + 4);
}

// QByteArray::remove() at the front of an unshared array only moves its start, so a
// buffer full of frames is cut up without moving the bytes behind them.
DataFrame::Finding DataFrame::takeFirst(QByteArray* buffer, int maxDataLength, DataFrame* frame) {
    const qsizetype start = buffer->indexOf(QByteArrayView(DataFrameSignature));
    if (start < 0)
        return Finding::Incomplete;
    if (start > 0) {
        qCritical() << "Data frame signature " << DataFrameSignature << " found at index" << start
                    << " while expected at zero index. All previous data will be ignored.";
        buffer->remove(0, start);
    }
    if (buffer->size() < HeaderSize)
        return Finding::Incomplete;

    const auto length = qFromLittleEndian<qint32>(buffer->constData() + SignatureSize);
    if (length < 0 || length > maxDataLength) {
        qCritical() << "Invalid dataLength: " << length;
        buffer->remove(0, SignatureSize);
        return Finding::InvalidLength;
    }
    if (buffer->size() < HeaderSize + length)
        return Finding::Incomplete;

    const auto expected = qFromLittleEndian<qint32>(buffer->constData() + SignatureSize + 4);
    QByteArray data;
    if (buffer->size() == HeaderSize + length) {
        data = std::exchange(*buffer, QByteArray());
        data.remove(0, HeaderSize); // moves nothing either, where mid() would copy megabytes
    } else {
        data = buffer->mid(HeaderSize, length);
        buffer->remove(0, HeaderSize + length);
    }
    const qint32 checksum = checksumOf(data);
    if (checksum != expected) {
        qCritical() << "Wrong checksum: " << checksum << ", while" << expected << "expected";
        return Finding::WrongChecksum;
    }
    *frame = DataFrame(data);
    return Finding::Frame;
}

DataFrame DataFrame::readFrom(QByteArray* buffer, int maxDataLength) {
    DataFrame frame;
    while (takeFirst(buffer, maxDataLength, &frame) == Finding::InvalidLength) {
    }
    return frame;
}
