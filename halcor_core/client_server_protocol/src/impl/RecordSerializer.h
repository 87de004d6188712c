#pragma once

#include "core/WireTypes.h"

#include <QDebug>

#include <utility>

namespace client_server_protocol {

// A record as a list of elements in the order of its constructor's parameters.
template <class Record, class... Fields>
struct RecordLayout {
    static ArgList toArgs(const Record& record) {
        ArgList args;
        (Fields::WireType::write(&args, std::invoke(Fields::get, record)), ...);
        return args;
    }

    // Gives the error text, or an empty one when the record was read. Elements beyond the last are ignored.
    static QString fromArgs(const ArgList& args, Record* record) {
        qint64 index = 0;
        QString errorText;
        const auto check = [&]<class Type>() {
            if (errorText.isEmpty() && isPresent<Type>(index, args.size()) &&
                !hasElement(args, index, Type::elements[0]))
                errorText = readErrorText(Type::elements[0], index);
            ++index;
        };
        (check.template operator()<typename Fields::WireType>(), ...);
        if (!errorText.isEmpty())
            return errorText;

        *record = build(args, std::index_sequence_for<Fields...>());
        return QString();
    }

private:
    template <size_t... indexes>
    static Record build(const ArgList& args, std::index_sequence<indexes...>) {
        return Record(readValue<typename Fields::WireType>(args, qint64(indexes))...);
    }

    template <class Type>
    static typename Type::Value readValue(const ArgList& args, qint64 index) {
        typename Type::Value value = initialValue<Type>();
        if (isPresent<Type>(index, args.size()))
            Type::read(args, index, &value);
        else if constexpr (requires { Type::absent(); })
            value = Type::absent();
        return value;
    }
};

enum class ReadErrors { Logged, Silent };

// The byte form of a record inside a message. A null record takes no bytes.
template <ReadErrors readErrors, class Record, class... Fields>
class BasicRecordSerializer {
public:
    static QByteArray toByteArray(const Record& record) {
        return record.isNull() ? QByteArray() : Layout::toArgs(record).data();
    }

    static bool fromByteArray(const QByteArray& bytes, Record* record) {
        if (bytes.isEmpty()) {
            *record = Record();
            return true;
        }
        ArgList args;
        QString errorText;
        if (!ArgList::fromByteArray(bytes, &args))
            errorText = QStringLiteral("Cannot create ArgList from QByteArray");
        else
            errorText = Layout::fromArgs(args, record);
        if (readErrors == ReadErrors::Logged && !errorText.isEmpty())
            qCritical() << errorText;
        return errorText.isEmpty();
    }

    // Lists and sets of records: one byte array element each, in their order.
    template <class Container>
    requires std::same_as<typename Container::value_type, Record>
    static QByteArray toByteArray(const Container& records) {
        ArgList args;
        for (const Record& record : records)
            args.appendByteArray(toByteArray(record));
        return args.data();
    }

    template <class Container>
    requires std::same_as<typename Container::value_type, Record>
    static bool fromByteArray(const QByteArray& bytes, Container* records) {
        ArgList args;
        if (!ArgList::fromByteArray(bytes, &args)) {
            qCritical() << QStringLiteral("Cannot create ArgList from QByteArray");
            return false;
        }
        QList<Record> list;
        for (qint64 i = 0; i < args.size(); ++i) {
            QByteArray recordBytes;
            if (!args.getByteArray(i, &recordBytes)) {
                qCritical() << readErrorText(ArgType::ByteArray, i);
                return false;
            }
            Record record;
            if (!fromByteArray(recordBytes, &record))
                return false;
            list.append(record);
        }
        *records = Container(list);
        return true;
    }

private:
    using Layout = RecordLayout<Record, Fields...>;
};

template <class Record, class... Fields>
using RecordSerializer = BasicRecordSerializer<ReadErrors::Logged, Record, Fields...>;

} // namespace client_server_protocol
