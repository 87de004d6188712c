#pragma once

#include "WireTypes.h"

#include <utility>

namespace wire {

// A record as a list of elements in the order of its constructor's parameters.
template <class Record, class... Fields>
struct RecordLayout {
    static ArgList toArgs(const Record& record) {
        ArgList args;
        (Fields::WireType::write(&args, std::invoke(Fields::get, record)), ...);
        return args;
    }

    // Both readers give the error text, or an empty one when the record was read. Elements beyond the last
    // are ignored.
    static QString fromByteArray(const QByteArray& bytes, Record* record) {
        ArgList args;
        if (!ArgList::fromByteArray(bytes, &args))
            return QStringLiteral("Cannot create ArgList from QByteArray");
        return fromArgs(args, record);
    }

    static QString fromArgs(const ArgList& args, Record* record) {
        qint64 index = 0;
        QString errorText;
        const auto check = [&]<class Type>() {
            const bool isExpected = isPresent<Type>(index, args.size());
            for (const ArgType type : Type::elements) {
                if (errorText.isEmpty() && isExpected && !hasElement(args, index, type))
                    errorText = readErrorText(type, index);
                ++index;
            }
        };
        (check.template operator()<typename Fields::WireType>(), ...);
        if (!errorText.isEmpty())
            return errorText;

        index = 0;
        // Braces, as they alone read the elements in their order.
        std::tuple<typename Fields::WireType::Value...> values{
            readValue<typename Fields::WireType>(args, &index)...};
        *record = std::make_from_tuple<Record>(std::move(values));
        return QString();
    }

private:
    template <class Type>
    static typename Type::Value readValue(const ArgList& args, qint64* index) {
        typename Type::Value value = initialValue<Type>();
        if (isPresent<Type>(*index, args.size()))
            Type::read(args, *index, &value);
        else if constexpr (requires { Type::absent(); })
            value = Type::absent();
        *index += qint64(Type::elements.size());
        return value;
    }
};

} // namespace wire
