#pragma once

#include "ArgList.h"
#include "HostPort.h"
#include "ToStringHelper.h"

#include <array>
#include <functional>
#include <tuple>

// The types that the fields of messages and records can have. Each says which elements it takes
// in the argument list, and how its value is written to them and read back. A type whose
// values don't print as themselves, under the member's name, adds describe().
namespace wire {

template <class T, ArgType::Value type, auto append, auto get>
struct PlainWireType {
    using Value = T;
    static constexpr std::array<ArgType::Value, 1> elements{type};

    static void write(ArgList* args, const T& value) { (args->*append)(value); }
    static bool read(const ArgList& args, qint64 index, T* value) { return (args.*get)(index, value); }
};

using Bool = PlainWireType<bool, ArgType::Bool, &ArgList::appendBool, &ArgList::getBool>;
using Int8 = PlainWireType<qint8, ArgType::Int8, &ArgList::appendInt8, &ArgList::getInt8>;
using Int16 = PlainWireType<qint16, ArgType::Int16, &ArgList::appendInt16, &ArgList::getInt16>;
using UInt16 = PlainWireType<quint16, ArgType::UInt16, &ArgList::appendUInt16, &ArgList::getUInt16>;
using Int32 = PlainWireType<qint32, ArgType::Int32, &ArgList::appendInt32, &ArgList::getInt32>;
using UInt32 = PlainWireType<quint32, ArgType::UInt32, &ArgList::appendUInt32, &ArgList::getUInt32>;
using Int64 = PlainWireType<qint64, ArgType::Int64, &ArgList::appendInt64, &ArgList::getInt64>;
using Double = PlainWireType<double, ArgType::Double, &ArgList::appendDouble, &ArgList::getDouble>;
using String = PlainWireType<QString, ArgType::String, &ArgList::appendString, &ArgList::getString>;
using ByteArray =
    PlainWireType<QByteArray, ArgType::ByteArray, &ArgList::appendByteArray, &ArgList::getByteArray>;
using StringList =
    PlainWireType<QStringList, ArgType::StringList, &ArgList::appendStringList, &ArgList::getStringList>;
using Size = PlainWireType<QSize, ArgType::Size, &ArgList::appendSize, &ArgList::getSize>;
using Int8List =
    PlainWireType<QList<qint8>, ArgType::Int8List, &ArgList::appendInt8List, &ArgList::getInt8List>;
using Int16List =
    PlainWireType<QList<qint16>, ArgType::Int16List, &ArgList::appendInt16List, &ArgList::getInt16List>;
using Int64List =
    PlainWireType<QList<qint64>, ArgType::Int64List,
                  static_cast<void (ArgList::*)(const QList<qint64>&)>(&ArgList::appendInt64List),
                  &ArgList::getInt64List>;

// A sorted set travels as its list.
template <class ListType>
struct SetOf {
    using Value = FlatSet<typename ListType::Value::value_type>;
    static constexpr auto elements = ListType::elements;

    static void write(ArgList* args, const Value& value) { ListType::write(args, value.list()); }
    static bool read(const ArgList& args, qint64 index, Value* value) {
        typename ListType::Value list;
        if (!ListType::read(args, index, &list))
            return false;
        *value = Value(list);
        return true;
    }
};
using Int8Set = SetOf<Int8List>;
using Int16Set = SetOf<Int16List>;
using Int64Set = SetOf<Int64List>;

// An enumeration class travels as its number; one that is unknown here becomes the class's fallback.
template <class Enumeration, class NumberType = Int8>
struct Enum {
    using Value = Enumeration;
    static constexpr auto elements = NumberType::elements;

    static void write(ArgList* args, const Enumeration& value) {
        NumberType::write(args, static_cast<typename NumberType::Value>(value.value()));
    }
    static bool read(const ArgList& args, qint64 index, Enumeration* value) {
        typename NumberType::Value number{};
        if (!NumberType::read(args, index, &number))
            return false;
        *value = Enumeration::fromInt(number);
        return true;
    }
    static Enumeration initial() {
        if constexpr (std::default_initializable<Enumeration>)
            return Enumeration();
        else
            return Enumeration(Enumeration::fallback);
    }
    static void describe(ToStringHelper* text, const char* label, const Enumeration& value) {
        text->append(QString::fromLatin1(label) + QStringLiteral(".name()"), value);
    }
};

// A record travels as the bytes that its serializer makes; bytes that it refuses fail the message.
// A message's header only declares the serializer, whose own header the topic's source file includes.
template <class Record, class Serializer>
struct Encoded {
    using Value = Record;
    static constexpr auto elements = ByteArray::elements;

    static void write(ArgList* args, const Record& value) {
        args->appendByteArray(Serializer::toByteArray(value));
    }
    static bool read(const ArgList& args, qint64 index, Record* value) {
        QByteArray bytes;
        return args.getByteArray(index, &bytes) && Serializer::fromByteArray(bytes, value);
    }
};

// A record that turns itself into bytes and back, whatever the bytes are.
template <class Record>
struct SelfEncoded {
    using Value = Record;
    static constexpr auto elements = ByteArray::elements;

    static void write(ArgList* args, const Record& value) { args->appendByteArray(value.toByteArray()); }
    static bool read(const ArgList& args, qint64 index, Record* value) {
        QByteArray bytes;
        if (!args.getByteArray(index, &bytes))
            return false;
        *value = Record::fromByteArray(bytes);
        return true;
    }
};

// The same for a record that tells whether it could read the bytes; others fail the message.
template <class Record>
struct CheckedSelfEncoded : SelfEncoded<Record> {
    static bool read(const ArgList& args, qint64 index, Record* value) {
        QByteArray bytes;
        return args.getByteArray(index, &bytes) && Record::fromByteArray(bytes, value);
    }
};

// Only the size of the value is worth printing.
template <class Type>
struct ShownBySize : Type {
    static void describe(ToStringHelper* text, const char* label, const typename Type::Value& value) {
        text->append(QString::fromLatin1(label) + QStringLiteral(".size()"), value.size());
    }
};

template <class Type>
struct ShownByLength : Type {
    static void describe(ToStringHelper* text, const char* label, const typename Type::Value& value) {
        text->append(QString::fromLatin1(label) + QStringLiteral(".length()"), value.length());
    }
};

// A map prints its entries, bytes as hexadecimal digits.
template <class Type>
struct ShownAsMap : Type {
    static void describe(ToStringHelper* text, const char* label, const typename Type::Value& map) {
        QStringList entries;
        for (auto it = map.cbegin(); it != map.cend(); ++it)
            entries.append(QString::number(it.key()) + u':' + valueText(it.value()));
        text->append(label, QString(u'{' + entries.join(QStringLiteral(", ")) + u'}'));
    }

private:
    static QString valueText(const QByteArray& value) { return QString::fromLatin1(value.toHex()); }
    template <class Enumeration>
    static QString valueText(const Enumeration& value) {
        return value.name();
    }
};

// One element of a record: its type on the wire and where its value comes from.
template <class Type, auto getter>
struct Field {
    using WireType = Type;
    static constexpr auto get = getter;
};

// A record whose fields are elements of their own, in the order of its constructor's parameters.
template <class Record, class... Fields>
struct Spread {
    using Value = Record;
    static constexpr std::array<ArgType::Value, sizeof...(Fields)> elements{Fields::WireType::elements[0]...};

    static void write(ArgList* args, const Record& record) {
        (Fields::WireType::write(args, std::invoke(Fields::get, record)), ...);
    }
    static bool read(const ArgList& args, qint64 index, Record* record) {
        std::tuple<typename Fields::WireType::Value...> values;
        const auto readAll = [&](auto&... value) {
            return (Fields::WireType::read(args, index++, &value) && ...);
        };
        if (!std::apply(readAll, values))
            return false;
        *record = std::make_from_tuple<Record>(values);
        return true;
    }
};
using HostAndPort = Spread<HostPort, Field<String, &HostPort::host>, Field<UInt16, &HostPort::port>>;

// Followed by an element that older peers used: written empty, and passed over whatever it holds.
template <class Type>
struct ThenUnusedElement : Type {
    static constexpr std::array<ArgType::Value, 2> elements{Type::elements[0], ArgType::Invalid};

    static void write(ArgList* args, const typename Type::Value& value) {
        Type::write(args, value);
        args->appendByteArray(QByteArray());
    }
};
// The same at the end of a list, where it may be missing.
template <class Type>
struct ThenUnusedEnd : ThenUnusedElement<Type> {
    static constexpr auto elements = Type::elements;
};

// The value that a null message, or the error form of a response, holds in place of zero or empty.
template <class Type, auto initialValue>
struct Initially : Type {
    static typename Type::Value initial() { return typename Type::Value(initialValue); }
};

// The rules by which older peers may leave arguments out. What an absent argument
// reads as is the last parameter, or zero or empty.
template <class Type, auto... absentValue>
struct Absentable : Type {
    static typename Type::Value absent() { return typename Type::Value{absentValue...}; }
};
// Read when the list goes on.
template <class Type, auto... absentValue>
struct Optional : Absentable<Type, absentValue...> {
    static bool isPresent(qint64 index, qint64 size) { return index < size; }
};
// Read when the list has so many elements or more.
template <qint64 count, class Type, auto... absentValue>
struct WhenAtLeast : Absentable<Type, absentValue...> {
    static bool isPresent(qint64, qint64 size) { return size >= count; }
};
// Read when the list has just so many elements.
template <qint64 count, class Type, auto... absentValue>
struct WhenExactly : Absentable<Type, absentValue...> {
    static bool isPresent(qint64, qint64 size) { return size == count; }
};

template <class Type>
typename Type::Value initialValue() {
    if constexpr (requires { Type::initial(); })
        return Type::initial();
    else
        return typename Type::Value{};
}

template <class Type>
bool isPresent(qint64 index, qint64 size) {
    if constexpr (requires { Type::isPresent(index, size); })
        return Type::isPresent(index, size);
    else
        return true;
}

// Adds a value to a debug text.
template <class Type>
void describe(ToStringHelper* text, const char* label, const typename Type::Value& value) {
    if constexpr (requires { Type::describe(text, label, value); })
        Type::describe(text, label, value);
    else
        text->append(label, value);
}

// ArgType::Invalid stands for an element of any type.
inline bool hasElement(const ArgList& args, qint64 index, ArgType type) {
    return index < args.size() && (type == ArgType::Invalid || args.typeAt(index) == type);
}

// The text that ArgReader gives for an element it cannot read.
QString readErrorText(ArgType type, qint64 index);

} // namespace wire
