#pragma once

#include "ArgType.h"

#include <QtEndian>

// How the elements of an ArgList lie in its bytes: for parsing them, and for printing them where they lie.
namespace serialization_impl {

constexpr qint64 RunHeaderSize = 5; // the tag and the 32-bit length or count

template <class T>
T readNumber(const char* bytes) {
    return qFromLittleEndian<T>(bytes);
}

// The size of an element without a count, tag included; 0 for the other types.
constexpr qint64 fixedSize(int type) {
    switch (type) {
    case ArgType::Bool:
    case ArgType::Int8:
    case ArgType::UInt8:
        return 2;
    case ArgType::Int16:
    case ArgType::UInt16:
        return 3;
    case ArgType::Int32:
    case ArgType::UInt32:
    case ArgType::Float:
        return 5;
    case ArgType::Int64:
    case ArgType::UInt64:
    case ArgType::Double:
    case ArgType::Point:
    case ArgType::Size:
        return 9;
    case ArgType::Rect:
        return 17;
    default:
        return 0;
    }
}

// The width of one value of a counted element; 0 for the other types.
constexpr qint64 valueWidth(int type) {
    switch (type) {
    case ArgType::Int8List:
    case ArgType::UInt8List:
    case ArgType::ByteArray:
    case ArgType::String:
    case ArgType::ArgList:
        return 1;
    case ArgType::Int16List:
    case ArgType::UInt16List:
        return 2;
    case ArgType::Int32List:
    case ArgType::UInt32List:
    case ArgType::FloatList:
        return 4;
    case ArgType::Int64List:
    case ArgType::UInt64List:
    case ArgType::DoubleList:
        return 8;
    default:
        return 0;
    }
}

// The size of a string list element, or -1 when it does not fit into the bytes left.
inline qint64 stringListSize(const char* element, qint64 bytesLeft) {
    const qint32 count = readNumber<qint32>(element + 1);
    qint64 size = RunHeaderSize;
    for (qint32 i = 0; i < count; ++i) {
        if (size + 4 > bytesLeft)
            return -1;
        const qint32 length = readNumber<qint32>(element + size);
        if (length < 0 || length > bytesLeft - size - 4)
            return -1;
        size += 4 + length;
    }
    return size;
}

// The size of the element that starts here, or -1 when it is malformed. What a nested list holds is not
// looked at.
inline qint64 elementSize(const char* element, qint64 bytesLeft) {
    const int type = uchar(*element);
    if (const qint64 size = fixedSize(type); size > 0)
        return size <= bytesLeft ? size : -1;
    if (bytesLeft < RunHeaderSize)
        return -1;
    if (type == ArgType::StringList)
        return stringListSize(element, bytesLeft);

    const qint64 width = valueWidth(type);
    const qint64 count = readNumber<qint32>(element + 1);
    if (width == 0 || count < 0 || count * width > bytesLeft - RunHeaderSize)
        return -1;
    return RunHeaderSize + count * width;
}

} // namespace serialization_impl
