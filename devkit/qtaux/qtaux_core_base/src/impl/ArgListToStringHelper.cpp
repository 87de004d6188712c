#include "ArgListToStringHelper.h"

#include "ArgElement.h"

using namespace Qt::StringLiterals;

namespace serialization_impl {

QString ArgListToStringHelper::toString(QByteArrayView bytes, ArgList::Secrets secrets, qsizetype maxSize) {
    ArgListToStringHelper helper(secrets, maxSize);
    helper.addList(bytes);
    return helper.m_text;
}

template <class Text>
void ArgListToStringHelper::add(const Text& text) {
    m_text += text.first(qMin(text.size(), sizeLeft()));
}

void ArgListToStringHelper::addList(QByteArrayView bytes) {
    add("ArgList["_L1);
    for (qint64 position = 0; position < bytes.size() && sizeLeft() > 0;) {
        const char* element = bytes.data() + position;
        if (position > 0)
            add(", "_L1);
        addElement(element);
        position += elementSize(element, bytes.size() - position);
    }
    add("]"_L1);
}

void ArgListToStringHelper::addElement(const char* element) {
    const ArgType type = ArgType::fromInt(*element);
    if (type == ArgType::ArgList) {
        addList(QByteArrayView(element + RunHeaderSize, readNumber<qint32>(element + 1)));
        return;
    }
    add(type.name());
    switch (type.value()) {
    case ArgType::Bool:
        return add(element[1] ? ":true"_L1 : ":false"_L1);
    case ArgType::Int8:
        return addScalar<qint8>(element);
    case ArgType::UInt8:
        return addScalar<quint8>(element);
    case ArgType::Int16:
        return addScalar<qint16>(element);
    case ArgType::UInt16:
        return addScalar<quint16>(element);
    case ArgType::Int32:
        return addScalar<qint32>(element);
    case ArgType::UInt32:
        return addScalar<quint32>(element);
    case ArgType::Int64:
        return addScalar<qint64>(element);
    case ArgType::UInt64:
        return addScalar<quint64>(element);
    case ArgType::Float:
        return addScalar<float>(element);
    case ArgType::Double:
        return addScalar<double>(element);
    case ArgType::Int8List:
    case ArgType::ByteArray:
        return addNumbers<qint8>(element);
    case ArgType::UInt8List:
        return addNumbers<quint8>(element);
    case ArgType::Int16List:
        return addNumbers<qint16>(element);
    case ArgType::UInt16List:
        return addNumbers<quint16>(element);
    case ArgType::Int32List:
        return addNumbers<qint32>(element);
    case ArgType::UInt32List:
        return addNumbers<quint32>(element);
    case ArgType::Int64List:
        return addNumbers<qint64>(element);
    case ArgType::UInt64List:
        return addNumbers<quint64>(element);
    case ArgType::FloatList:
        return addNumbers<float>(element);
    case ArgType::DoubleList:
        return addNumbers<double>(element);
    case ArgType::String:
        return addString(QByteArrayView(element + RunHeaderSize, readNumber<qint32>(element + 1)));
    case ArgType::StringList:
        return addStringList(element);
    case ArgType::Point:
    case ArgType::Size:
        return addIntegers(element, {"["_L1, ", "_L1});
    default: // a Rect; no other type is ever well-formed
        return addIntegers(element, {"["_L1, ", "_L1, ", "_L1, "x"_L1});
    }
}

template <class T>
void ArgListToStringHelper::addScalar(const char* element) {
    add(":"_L1);
    add(QString::number(readNumber<T>(element + 1)));
}

template <class T>
void ArgListToStringHelper::addNumbers(const char* element) {
    const qint32 count = readNumber<qint32>(element + 1);
    add(u"(%1)"_s.arg(count));
    if (m_secrets == ArgList::Secrets::Hidden && *element == ArgType::ByteArray)
        return;
    add("["_L1);
    for (qint32 i = 0; i < count; ++i) {
        if (count > 7 && i == 3) {
            add(" .. "_L1);
            i = count - 3;
        } else if (i > 0) {
            add(", "_L1);
        }
        add(QString::number(readNumber<T>(element + RunHeaderSize + i * qint64(sizeof(T)))));
    }
    add("]"_L1);
}

void ArgListToStringHelper::addIntegers(const char* element,
                                        std::initializer_list<QLatin1StringView> separators) {
    const char* number = element + 1;
    for (const QLatin1StringView separator : separators) {
        add(separator);
        add(QString::number(readNumber<qint32>(number)));
        number += sizeof(qint32);
    }
    add("]"_L1);
}

void ArgListToStringHelper::addString(QByteArrayView utf8) {
    if (m_secrets == ArgList::Secrets::Hidden)
        return add(u"(%1)"_s.arg(utf8.size()));
    add("["_L1);
    addText(utf8);
    add("]"_L1);
}

void ArgListToStringHelper::addStringList(const char* element) {
    const qint32 count = readNumber<qint32>(element + 1);
    const char* string = element + RunHeaderSize;
    add("["_L1);
    for (qint32 i = 0; i < count && sizeLeft() > 0; ++i) {
        const qint32 size = readNumber<qint32>(string);
        const QByteArrayView utf8(string + sizeof(size), size);
        if (i > 0)
            add(", "_L1);
        if (m_secrets == ArgList::Secrets::Hidden)
            add(u"String(%1)"_s.arg(size));
        else
            addText(utf8);
        string = utf8.end();
    }
    add("]"_L1);
}

void ArgListToStringHelper::addText(QByteArrayView utf8) {
    // Each UTF-16 unit of a text takes at most three bytes of UTF-8.
    constexpr qsizetype maxUnitSize = 3;
    if (utf8.size() / maxUnitSize > sizeLeft())
        utf8 = utf8.first((sizeLeft() + 1) * maxUnitSize);
    add(QString::fromUtf8(utf8));
}

} // namespace serialization_impl
