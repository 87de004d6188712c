#include "DataFrame.h"

#include <QDebug>
#include <QtEndian>

#include <array>

namespace {

constexpr qsizetype SignatureSize = sizeof(DataFrame::DataFrameSignature) - 1;
constexpr qsizetype HeaderSize = DataFrame::HeaderSize;
constexpr int MaxLengthAfterInvalidLength = 8 * 1024 * 1024;

// The sum is 31 * sum + byte for every byte. Taking eight bytes a step keeps
// the multiplications independent of each other, which is several times faster.
qint32 checksumOf(const QByteArray& data) {
    constexpr qsizetype step = 8;
    constexpr std::array<quint32, step + 1> powers = [] {
        std::array<quint32, step + 1> values{1};
        for (size_t i = 1; i < values.size(); ++i)
            values[i] = values[i - 1] * 31;
        return values;
    }();

    const auto* byte = reinterpret_cast<const qint8*>(data.constData());
    const auto* const end = byte + data.size();
    quint32 sum = 0;
    for (; end - byte >= step; byte += step) {
        sum *= powers[step];
        for (qsizetype i = 0; i < step; ++i)
            sum += powers[step - 1 - i] * quint32(byte[i]);
    }
    for (; byte < end; ++byte)
        sum = sum * 31 + quint32(*byte);
    return qint32(sum);
}

} // namespace

QByteArray DataFrame::toByteArray() const {
    QByteArray bytes;
    bytes.reserve(HeaderSize + m_data.size());
    bytes.append(DataFrameSignature, SignatureSize);
    char numbers[8];
    qToLittleEndian(qint32(m_data.size()), numbers);
    qToLittleEndian(checksumOf(m_data), numbers + 4);
    return bytes.append(numbers, sizeof(numbers)).append(m_data);
}

// QByteArray::remove() at the front of an unshared array only moves its start, so a
// buffer full of frames is cut up without moving the bytes behind them.
DataFrame DataFrame::readFrom(QByteArray* buffer, int maxDataLength) {
    while (true) {
        const qsizetype start = buffer->indexOf(QByteArrayView(DataFrameSignature));
        if (start < 0)
            return DataFrame();
        if (start > 0) {
            qCritical() << "Data frame signature " << DataFrameSignature << " found at index" << start
                        << " while expected at zero index. All previous data will be ignored.";
            buffer->remove(0, start);
        }
        if (buffer->size() < HeaderSize)
            return DataFrame();

        const auto length = qFromLittleEndian<qint32>(buffer->constData() + SignatureSize);
        if (length >= 0 && length <= maxDataLength) {
            if (buffer->size() < HeaderSize + length)
                return DataFrame();
            const auto expected = qFromLittleEndian<qint32>(buffer->constData() + SignatureSize + 4);
            const QByteArray data = buffer->mid(HeaderSize, length);
            buffer->remove(0, HeaderSize + length);
            const qint32 checksum = checksumOf(data);
            if (checksum == expected)
                return DataFrame(data);
            qCritical() << "Wrong checksum: " << checksum << ", while" << expected << "expected";
            return DataFrame();
        }

        qCritical() << "Invalid dataLength: " << length;
        buffer->remove(0, SignatureSize);
        maxDataLength = MaxLengthAfterInvalidLength;
    }
}
