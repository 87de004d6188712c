#pragma once

#include "CsvUtil.h"
#include "FlatSet.h"

#include <QByteArray>
#include <QSize>
#include <QStringList>

#include <concepts>

// Builds the one-line debug text of a record or message: its class name and,
// in brackets, its members. A first member "m_isNull" that is true leaves only
// "[Null]"; one that is false is not shown.
//
//   return ToStringHelper::forMethod(Q_FUNC_INFO)
//       .append("m_isNull", m_isNull)
//       .append("m_roomId", m_roomId)
//       .toString();
class ToStringHelper {
public:
    explicit ToStringHelper(const QString& className, const QString& baseText = QString());

    // For use inside a toString() with its own Q_FUNC_INFO.
    static ToStringHelper forMethod(const char* functionInfo, const QString& baseText = QString());

    static QString extractToStringBody(const QString& text);

    ToStringHelper& append(QAnyStringView name, const QString& value);
    ToStringHelper& append(QAnyStringView name, const QByteArray& value);
    ToStringHelper& append(QAnyStringView name, const char* value);
    ToStringHelper& append(QAnyStringView name, const QSize& value);

    // Templates, so that no number, pointer or record ever converts to bool on its way here.
    template <std::same_as<bool> Bool>
    ToStringHelper& append(QAnyStringView name, Bool value) {
        return append(name, value ? "true" : "false");
    }

    template <std::integral Integer>
    requires(!std::same_as<Integer, bool>) ToStringHelper& append(QAnyStringView name, Integer value) {
        return append(name, QString::number(value));
    }

    template <std::floating_point Float>
    ToStringHelper& append(QAnyStringView name, Float value) {
        return append(name, QString::number(value));
    }

    template <std::integral Integer>
    ToStringHelper& append(QAnyStringView name, const QList<Integer>& values) {
        return append(name, QString(u'{' + CsvUtil::toCsv(values, 10) + u'}'));
    }

    template <std::integral Integer>
    ToStringHelper& append(QAnyStringView name, const FlatSet<Integer>& values) {
        return append(name, values.list());
    }

    // Records, messages and enumerations print by their own text.
    template <class Printable>
    requires requires(const Printable& value) {
        { value.toString() } -> std::convertible_to<QString>;
    }
    ToStringHelper& append(QAnyStringView name, const Printable& value) {
        return append(name, value.toString());
    }

    template <class Enumeration>
    requires requires(const Enumeration& value) {
        Enumeration::entries;
        { value.name() } -> std::convertible_to<QString>;
    }
    ToStringHelper& append(QAnyStringView name, const Enumeration& value) {
        return append(name, value.name());
    }

    QString toString() const;

private:
    QString m_className;
    QStringList m_items; // names and values in turn
};
