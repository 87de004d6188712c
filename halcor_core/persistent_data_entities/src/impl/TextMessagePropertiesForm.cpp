/*
 * Reads and writes message properties as nine entries, keyed 1 to 9, without building a map.
 * Reader and Writer count the keys themselves, so the order of calls is the format: read and
 * toByteArray must go through the same types in the same order, and normalized must use the same
 * numbers. A read result holds views into the caller's bytes, which have to outlive it. Bytes that
 * read refuses can go through normalized, which takes the longer way over ArgMap and fills in
 * defaults.
 */
#include "TextMessagePropertiesForm.h"

#include "ArgMap.h"
#include "IssueStatus.h"
#include "IssueType.h"
#include "TextMessagePriority.h"

#include <QtEndian>

namespace {

// A value stands behind its key (tag and number), the tag and length of the byte array
// around it, and its own tag.
constexpr qsizetype LengthOffset = 4;
// The stored length counts from this offset on, so it includes the type tag: an Int8 value has
// length 2, and its whole entry takes 8 + 2 = 10 bytes.
constexpr qsizetype TypeOffset = 8;
constexpr qsizetype HeaderSize = 9;

// Walks the entries from front to back. The first mismatch sets m_failed for good, and later calls
// return zeros or empty views, so the caller may ask for everything and check isAtCleanEnd once.
class Reader {
public:
    explicit Reader(QByteArrayView bytes) : m_rest(bytes) {}

    bool isAtCleanEnd() const { return !m_failed && m_rest.isEmpty(); }

    template <class Number>
    Number nextNumber(ArgType::Value type) {
        const QByteArrayView payload = nextPayload(type);
        // A refused entry comes back as an empty payload, which fits no number, so one size check
        // covers both cases.
        if (payload.size() == sizeof(Number))
            return qFromLittleEndian<Number>(payload.data());
        m_failed = true;
        return {};
    }

    QByteArrayView nextRun(ArgType::Value type, qint64 width) {
        const QByteArrayView payload = nextPayload(type);
        constexpr qsizetype countSize = sizeof(qint32);
        // The count has to agree with the bytes present: two 64-bit ids make a payload of 4 + 2 *
        // 8 = 20. The 64-bit width keeps the product from overflowing, and a negative count cannot
        // match.
        if (payload.size() >= countSize &&
            payload.size() - countSize == qFromLittleEndian<qint32>(payload.data()) * width)
            return payload.sliced(countSize);
        m_failed = true;
        return {};
    }

private:
    QByteArrayView nextPayload(ArgType::Value type) {
        const char* header = m_rest.data();
        // The size check has to come before the header bytes are touched.
        if (m_failed || m_rest.size() < HeaderSize || header[0] != ArgType::Int16 ||
            qFromLittleEndian<qint16>(header + 1) != ++m_key || header[3] != ArgType::ByteArray ||
            header[TypeOffset] != type)
            return {};
        const qint64 length = qFromLittleEndian<qint32>(header + LengthOffset);
        // A length below 1 leaves no room for the type tag, and one past the end would slice
        // outside the view.
        if (length < 1 || length > m_rest.size() - TypeOffset)
            return {};
        const QByteArrayView payload = m_rest.sliced(HeaderSize, length - 1);
        m_rest = m_rest.sliced(TypeOffset + length);
        return payload;
    }

    QByteArrayView m_rest;
    qint16 m_key = 0;
    bool m_failed = false;
};

class Writer {
public:
    explicit Writer(qsizetype size) { m_bytes.reserve(size); }

    const QByteArray& bytes() const { return m_bytes; }

    template <class Number>
    Writer& number(ArgType::Value type, Number value) {
        appendHeader(type, sizeof(Number));
        appendNumber(value);
        return *this;
    }

    Writer& run(ArgType::Value type, qint64 width, QByteArrayView values) {
        appendHeader(type, sizeof(qint32) + values.size());
        appendNumber(static_cast<qint32>(values.size() / width));
        m_bytes.append(values);
        return *this;
    }

private:
    void appendHeader(ArgType::Value type, qsizetype payloadSize) {
        char header[HeaderSize] = {ArgType::Int16, 0, 0, ArgType::ByteArray};
        qToLittleEndian(++m_key, header + 1);
        qToLittleEndian(static_cast<qint32>(1 + payloadSize), header + LengthOffset);
        header[TypeOffset] = type;
        m_bytes.append(header, HeaderSize);
    }

    template <class Number>
    void appendNumber(Number value) {
        const Number littleEndian = qToLittleEndian(value);
        m_bytes.append(reinterpret_cast<const char*>(&littleEndian), sizeof(Number));
    }

    QByteArray m_bytes;
    qint16 m_key = 0;
};

} // namespace

std::optional<TextMessagePropertiesForm> TextMessagePropertiesForm::read(QByteArrayView bytes) {
    Reader reader(bytes);
    const TextMessagePropertiesForm form{
        // Braces keep the order of evaluation.
        reader.nextNumber<qint8>(ArgType::Int8), reader.nextNumber<qint64>(ArgType::Int64),
        reader.nextRun(ArgType::ByteArray, 1),   reader.nextNumber<qint8>(ArgType::Int8),
        reader.nextNumber<qint8>(ArgType::Int8), reader.nextRun(ArgType::Int64List, sizeof(qint64)),
        reader.nextRun(ArgType::ByteArray, 1),   reader.nextNumber<qint64>(ArgType::Int64),
        reader.nextRun(ArgType::ByteArray, 1)};
    // Bytes left over after the ninth entry refuse the form too.
    if (!reader.isAtCleanEnd())
        return std::nullopt;
    return form;
}

QByteArray TextMessagePropertiesForm::toByteArray() const {
    // Nine headers, the fixed numbers and four run counts: 81 + 3 + 16 + 16 = 116 bytes, so the
    // reserved buffer need not grow.
    constexpr qsizetype sizeOfEmptyForm =
        9 * HeaderSize + 3 * sizeof(qint8) + 2 * sizeof(qint64) + 4 * sizeof(qint32);
    return Writer(sizeOfEmptyForm + readTimestamps.size() + issueAssignees.size() + dateTimeDuration.size() +
                  userReactions.size())
        .number(ArgType::Int8, priority)
        .number(ArgType::Int64, lastEditedUtcMillis)
        .run(ArgType::ByteArray, 1, readTimestamps)
        .number(ArgType::Int8, issueType)
        .number(ArgType::Int8, issueStatus)
        .run(ArgType::Int64List, sizeof(qint64), issueAssignees)
        .run(ArgType::ByteArray, 1, dateTimeDuration)
        .number(ArgType::Int64, repliedToTextMessageId)
        .run(ArgType::ByteArray, 1, userReactions)
        .bytes();
}

QByteArray TextMessagePropertiesForm::normalized(const QByteArray& bytes) {
    ArgMap given;
    ArgMap::fromByteArray(bytes, &given);
    ArgMap complete;
    complete.insertInt8(1, given.getInt8(1, TextMessagePriority::fallback));
    complete.insertInt64(2, given.getInt64(2, qint64(0)));
    complete.insertByteArray(3, given.getByteArray(3, QByteArray()));
    complete.insertInt8(4, given.getInt8(4, IssueType::fallback));
    complete.insertInt8(5, given.getInt8(5, IssueStatus::fallback));
    complete.insertInt64List(6, given.getInt64List(6, QList<qint64>()));
    complete.insertByteArray(7, given.getByteArray(7, QByteArray()));
    // The default here is -1, while the other 64-bit number, key 2, falls back to 0.
    complete.insertInt64(8, given.getInt64(8, qint64(-1)));
    complete.insertByteArray(9, given.getByteArray(9, QByteArray()));
    return complete.toByteArray();
}
