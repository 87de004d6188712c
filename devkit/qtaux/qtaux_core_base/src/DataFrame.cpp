#include "DataFrame.h"

#include "DataFrameChecksum.h"

#include <QDebug>
#include <QtEndian>

namespace {

constexpr qsizetype SignatureSize = sizeof(DataFrame::DataFrameSignature) - 1;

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
    qToLittleEndian(dataFrameChecksum(data), header + SignatureSize + 4);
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
    const qsizetype restSize = buffer->size() - HeaderSize - length;
    if (restSize < length) {
        // Only the rest is copied: the frame may have megabytes.
        const QByteArray rest = restSize > 0 ? buffer->last(restSize) : QByteArray();
        buffer->truncate(HeaderSize + length);
        data = std::exchange(*buffer, rest);
        data.remove(0, HeaderSize);
    } else {
        data = buffer->mid(HeaderSize, length);
        buffer->remove(0, HeaderSize + length);
    }
    const qint32 checksum = dataFrameChecksum(data);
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
