/*
 * Keeps a list as its wire bytes and an index of where each element starts. The append methods
 * write a tag and a little-endian payload to the end of m_data and note the offset; the get
 * methods look the offset up, compare the tag and decode in place. Bytes from elsewhere enter
 * through fromByteArray(), which walks them once to check them and to find the offsets. Both
 * members have to change together, since the readers go by the offsets without checking them
 * against the bytes.
 */
#include "ArgList.h"

#include "ArgElement.h"
#include "ArgListToStringHelper.h"

#include <algorithm>
#include <array>
#include <limits>

using namespace serialization_impl;

namespace {

constexpr int MaxNestingDepth = 64;

// Where the elements start. Those of short lists, as nearly all are, are found in one go; longer ones are
// only counted at first: growing a list of millions takes ten times as long as going through the bytes again.
struct Offsets {
    std::array<qint64, 64> first;
    qint64 count = 0;

    void append(qint64 offset) {
        if (count < qint64(first.size()))
            first[count] = offset;
        ++count;
    }
};

// Goes from element to element by the length elementSize() gives, and refuses the bytes when that
// is negative. Empty input is well formed and makes an empty list. The outermost list has depth 0,
// so 64 levels inside it are accepted and the 65th is refused, which bounds the recursion.
bool isWellFormed(const char* bytes, qint64 size, int depth, Offsets* offsets) {
    if (depth > MaxNestingDepth)
        return false;
    for (qint64 position = 0; position < size;) {
        const char* element = bytes + position;
        const qint64 length = elementSize(element, size - position);
        if (length < 0)
            return false;
        // A nested list is checked along with its parent, but its offsets are not collected: to
        // the parent it is a single element.
        if (*element == ArgType::ArgList &&
            !isWellFormed(element + RunHeaderSize, length - RunHeaderSize, depth + 1, nullptr))
            return false;
        if (offsets)
            offsets->append(position);
        position += length;
    }
    return true;
}

} // namespace

// The list is assigned only after the whole check has passed, so a failure leaves it as it was.
bool ArgList::fromByteArray(const QByteArray& bytes, ArgList* list) {
    Offsets found;
    if (!isWellFormed(bytes.constData(), bytes.size(), 0, &found))
        return false;
    // With 100 elements, 64 offsets are copied from the array and the loop finds the other 36,
    // each from the one before it. With 64 or fewer the loop does not run.
    const qint64 firstCount = qMin(found.count, qint64(found.first.size()));
    QList<qint64> offsets(found.count);
    std::copy_n(found.first.cbegin(), firstCount, offsets.begin());
    for (qint64 i = firstCount; i < found.count; ++i) {
        const qint64 previous = offsets.at(i - 1);
        offsets[i] = previous + elementSize(bytes.constData() + previous, bytes.size() - previous);
    }
    list->m_offsets = offsets;
    list->m_data = bytes;
    return true;
}

// Writes the tag and the value as one element and notes its start, so the offset has to be taken
// before the bytes are added. appendInt32(1) adds 5 bytes: the tag, then 01 00 00 00. The longer
// types use it for their header, which is why they too get exactly one offset.
template <class T>
void ArgList::appendScalar(ArgType::Value type, T value) {
    char element[1 + sizeof(T)];
    element[0] = static_cast<char>(type);
    qToLittleEndian(value, element + 1);
    m_offsets.append(m_data.size());
    m_data.append(element, sizeof(element));
}

// The header holds the number of values, not of bytes: {3, 5, 8} as Int64List has the count 3 and
// 24 bytes after it. An empty list is the header alone.
template <class T>
void ArgList::appendNumbers(ArgType::Value type, const QList<T>& values) {
    appendScalar(type, static_cast<qint32>(values.size()));
    if (values.isEmpty())
        return;
    const qsizetype start = m_data.size();
    m_data.resize(start + values.size() * qsizetype(sizeof(T)));
    // data() is asked for after resize(), which may move the bytes.
    qToLittleEndian<T>(values.constData(), values.size(), m_data.data() + start);
}

// Unlike in appendNumbers(), the length here is in bytes. For a string that is the size of its
// UTF-8 form, not its number of characters.
void ArgList::appendRun(ArgType::Value type, QByteArrayView bytes) {
    appendScalar(type, static_cast<qint32>(bytes.size()));
    m_data.append(bytes);
}

void ArgList::appendBool(bool value) {
    appendScalar(ArgType::Bool, qint8(value));
}
void ArgList::appendInt8(qint8 value) {
    appendScalar(ArgType::Int8, value);
}
void ArgList::appendInt16(qint16 value) {
    appendScalar(ArgType::Int16, value);
}
void ArgList::appendUInt16(quint16 value) {
    appendScalar(ArgType::UInt16, value);
}
void ArgList::appendInt32(qint32 value) {
    appendScalar(ArgType::Int32, value);
}
void ArgList::appendUInt32(quint32 value) {
    appendScalar(ArgType::UInt32, value);
}
void ArgList::appendInt64(qint64 value) {
    appendScalar(ArgType::Int64, value);
}
void ArgList::appendDouble(double value) {
    appendScalar(ArgType::Double, value);
}
void ArgList::appendInt8List(const QList<qint8>& values) {
    appendNumbers(ArgType::Int8List, values);
}
void ArgList::appendInt16List(const QList<qint16>& values) {
    appendNumbers(ArgType::Int16List, values);
}
void ArgList::appendInt64List(const QList<qint64>& values) {
    appendNumbers(ArgType::Int64List, values);
}
void ArgList::appendByteArray(const QByteArray& value) {
    appendRun(ArgType::ByteArray, value);
}
void ArgList::appendString(const QString& value) {
    appendRun(ArgType::String, value.toUtf8());
}
void ArgList::appendArgList(const ArgList& value) {
    appendRun(ArgType::ArgList, value.m_data);
}

// The strings follow the count, each with a 4-byte length of its own but without a tag or an
// offset. {"a", "bc"} takes 5 + 5 + 6 = 16 bytes.
void ArgList::appendStringList(const QStringList& values) {
    appendScalar(ArgType::StringList, static_cast<qint32>(values.size()));
    for (const QString& value : values) {
        const QByteArray utf8 = value.toUtf8();
        char length[4];
        qToLittleEndian(static_cast<qint32>(utf8.size()), length);
        m_data.append(length, sizeof(length)).append(utf8);
    }
}

// One element of 9 bytes: the tag and the width from appendScalar(), then the height added to the
// same payload.
void ArgList::appendSize(const QSize& value) {
    appendScalar(ArgType::Size, static_cast<qint32>(value.width()));
    char height[4];
    qToLittleEndian(static_cast<qint32>(value.height()), height);
    m_data.append(height, sizeof(height));
}

// Finds the byte after the tag, or nullptr when the index is out of range or the tag differs.
// Types are not converted: an Int32 cannot be read as an Int64. The pointer goes into m_data and
// must not be kept across a change to the list.
const char* ArgList::payload(qint64 index, ArgType::Value type) const {
    if (index < 0 || index >= m_offsets.size())
        return nullptr;
    const char* element = m_data.constData() + m_offsets.at(index);
    return *element == type ? element + 1 : nullptr;
}

template <class T>
bool ArgList::getScalar(qint64 index, ArgType::Value type, T* value) const {
    const char* bytes = payload(index, type);
    if (!bytes)
        return false;
    *value = readNumber<T>(bytes);
    return true;
}

template <class T>
bool ArgList::getNumbers(qint64 index, ArgType::Value type, QList<T>* values) const {
    const char* bytes = payload(index, type);
    if (!bytes)
        return false;
    const qint32 count = readNumber<qint32>(bytes);
    // What the output held before is replaced, not added to.
    values->resize(count);
    if (count > 0)
        qFromLittleEndian<T>(bytes + 4, count, values->data());
    return true;
}

// Does not use getScalar(), because a byte from outside may be neither 0 nor 1; whatever is not 0
// counts as true.
bool ArgList::getBool(qint64 index, bool* value) const {
    const char* bytes = payload(index, ArgType::Bool);
    if (!bytes)
        return false;
    *value = *bytes != 0;
    return true;
}

bool ArgList::getInt8(qint64 index, qint8* value) const {
    return getScalar(index, ArgType::Int8, value);
}
bool ArgList::getInt16(qint64 index, qint16* value) const {
    return getScalar(index, ArgType::Int16, value);
}
bool ArgList::getUInt16(qint64 index, quint16* value) const {
    return getScalar(index, ArgType::UInt16, value);
}
bool ArgList::getInt32(qint64 index, qint32* value) const {
    return getScalar(index, ArgType::Int32, value);
}
bool ArgList::getUInt32(qint64 index, quint32* value) const {
    return getScalar(index, ArgType::UInt32, value);
}
bool ArgList::getInt64(qint64 index, qint64* value) const {
    return getScalar(index, ArgType::Int64, value);
}
bool ArgList::getDouble(qint64 index, double* value) const {
    return getScalar(index, ArgType::Double, value);
}
bool ArgList::getInt8List(qint64 index, QList<qint8>* values) const {
    return getNumbers(index, ArgType::Int8List, values);
}
// This type has no append method, so such an element can only have come in through
// fromByteArray().
bool ArgList::getUInt8List(qint64 index, QList<quint8>* values) const {
    return getNumbers(index, ArgType::UInt8List, values);
}
bool ArgList::getInt16List(qint64 index, QList<qint16>* values) const {
    return getNumbers(index, ArgType::Int16List, values);
}
bool ArgList::getUInt16List(qint64 index, QList<quint16>* values) const {
    return getNumbers(index, ArgType::UInt16List, values);
}
bool ArgList::getInt32List(qint64 index, QList<qint32>* values) const {
    return getNumbers(index, ArgType::Int32List, values);
}
bool ArgList::getUInt32List(qint64 index, QList<quint32>* values) const {
    return getNumbers(index, ArgType::UInt32List, values);
}
bool ArgList::getInt64List(qint64 index, QList<qint64>* values) const {
    return getNumbers(index, ArgType::Int64List, values);
}
bool ArgList::getUInt64List(qint64 index, QList<quint64>* values) const {
    return getNumbers(index, ArgType::UInt64List, values);
}
bool ArgList::getFloatList(qint64 index, QList<float>* values) const {
    return getNumbers(index, ArgType::FloatList, values);
}
bool ArgList::getDoubleList(qint64 index, QList<double>* values) const {
    return getNumbers(index, ArgType::DoubleList, values);
}

// The bytes are copied, so the value outlives changes to the list.
bool ArgList::getByteArray(qint64 index, QByteArray* value) const {
    const char* bytes = payload(index, ArgType::ByteArray);
    if (!bytes)
        return false;
    *value = QByteArray(bytes + 4, readNumber<qint32>(bytes));
    return true;
}

bool ArgList::getString(qint64 index, QString* value) const {
    const char* bytes = payload(index, ArgType::String);
    if (!bytes)
        return false;
    *value = QString::fromUtf8(bytes + 4, readNumber<qint32>(bytes));
    return true;
}

// The strings have no offsets and are reached by stepping over each one: for {"a", "bc"} by 5
// bytes, then by 6. A count below zero gives an empty list.
bool ArgList::getStringList(qint64 index, QStringList* values) const {
    const char* bytes = payload(index, ArgType::StringList);
    if (!bytes)
        return false;
    const qint32 count = readNumber<qint32>(bytes);
    bytes += 4;
    values->clear();
    values->reserve(qMax(0, count));
    for (qint32 i = 0; i < count; ++i) {
        const qint32 length = readNumber<qint32>(bytes);
        values->append(QString::fromUtf8(bytes + 4, length));
        bytes += 4 + length;
    }
    return true;
}

bool ArgList::getSize(qint64 index, QSize* value) const {
    const char* bytes = payload(index, ArgType::Size);
    if (!bytes)
        return false;
    *value = QSize(readNumber<qint32>(bytes), readNumber<qint32>(bytes + 4));
    return true;
}

// The nested bytes are copied and parsed anew, as the parent knows no offsets inside them. Reading
// one therefore costs a full walk through it.
bool ArgList::getArgList(qint64 index, ArgList* value) const {
    const char* bytes = payload(index, ArgType::ArgList);
    return bytes && fromByteArray(QByteArray(bytes + 4, readNumber<qint32>(bytes)), value);
}

// With elements at 0, 5 and 14, removing index 1 takes out 9 bytes and leaves the offsets 0 and 5.
// On an empty list removeLast() passes -1, which is refused here.
bool ArgList::removeAt(qint64 index) {
    if (index < 0 || index >= size())
        return false;
    const qint64 start = m_offsets.at(index);
    // Has to be worked out before the offset is removed, as it needs the next element's offset and
    // size() counts the offsets.
    const qint64 end = index + 1 < size() ? m_offsets.at(index + 1) : m_data.size();
    m_offsets.removeAt(index);
    // After the removal, index already names the element that followed, so the shift starts there.
    for (qint64 i = index; i < size(); ++i)
        m_offsets[i] -= end - start;
    m_data.remove(start, end - start);
    return true;
}

void ArgList::clear() {
    m_offsets.clear();
    m_data.clear();
}

// Shows texts and byte arrays and sets no practical limit, so the result grows with the list;
// toLogString() is the bounded form.
QString ArgList::toString() const {
    return ArgListToStringHelper::toString(m_data, Secrets::Shown, std::numeric_limits<qsizetype>::max());
}

QString ArgList::toLogString(Secrets secrets) const {
    constexpr qsizetype maxSize = 4096;
    return ArgListToStringHelper::toString(m_data, secrets, maxSize);
}
