#pragma once

#include "ArgMap.h"
#include "ToStringHelper.h"

#include <QDate>

#include <concepts>

// A properties record names its fields once, in a visitFields() that hands each one with
// its key and name to a visitor: PropertyWriter and PropertyReader make and read the byte
// form (an ArgMap), PropertyPrinter makes the debug text.

template <class Value>
concept RecordWithBytes = requires(const Value& value, const QByteArray& bytes) {
    { value.toByteArray() } -> std::same_as<QByteArray>;
    { Value::fromByteArray(bytes) } -> std::same_as<Value>;
};

class PropertyWriter {
public:
    void operator()(qint16 key, const char*, bool value) { m_map.insertBool(key, value); }
    void operator()(qint16 key, const char*, const QString& value) { m_map.insertString(key, value); }
    void operator()(qint16 key, const char*, const QStringList& value) { m_map.insertStringList(key, value); }
    void operator()(qint16 key, const char*, const QDate& value) {
        m_map.insertInt32(key, value.isValid() ? qint32(value.toJulianDay()) : -1);
    }
    void operator()(qint16 key, const char*, const RecordWithBytes auto& value) {
        m_map.insertByteArray(key, value.toByteArray());
    }

    QByteArray toByteArray() const { return m_map.toByteArray(); }

private:
    ArgMap m_map;
};

// Fields whose key is absent keep the value that they have.
class PropertyReader {
public:
    explicit PropertyReader(const QByteArray& bytes) : m_isValid(ArgMap::fromByteArray(bytes, &m_map)) {}

    bool isValid() const { return m_isValid; }

    void operator()(qint16 key, const char*, bool& value) const { m_map.getBool(key, &value); }
    void operator()(qint16 key, const char*, QString& value) const { m_map.getString(key, &value); }
    void operator()(qint16 key, const char*, QStringList& value) const { m_map.getStringList(key, &value); }
    // Programs that leave the date out mean Julian day 0; none is written as -1.
    void operator()(qint16 key, const char*, QDate& value) const {
        const qint32 julianDay = m_map.getInt32(key, 0);
        value = julianDay == -1 ? QDate() : QDate::fromJulianDay(julianDay);
    }
    template <RecordWithBytes Value>
    void operator()(qint16 key, const char*, Value& value) const {
        value = Value::fromByteArray(m_map.getByteArray(key, QByteArray()));
    }

private:
    ArgMap m_map;
    bool m_isValid;
};

class PropertyPrinter {
public:
    explicit PropertyPrinter(const char* functionInfo) : m_helper(ToStringHelper::forMethod(functionInfo)) {}

    void operator()(qint16, const char* name, const auto& value) { m_helper.append(name, value); }
    void operator()(qint16, const char* name, const QDate& value) { m_helper.append(name, value.toString()); }
    void operator()(qint16, const char* name, const QStringList& value) {
        m_helper.append(name, QString(u'{' + value.join(QStringLiteral(", ")) + u'}'));
    }

    QString toString() const { return m_helper.toString(); }

private:
    ToStringHelper m_helper;
};
