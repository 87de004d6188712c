#pragma once

#include <QString>

// An IPv4 address as one number, the first of its four parts in the highest byte.
class IpV4Address {
public:
    // Null, with the value 0, when the text is not four numbers from 0 to 255.
    static IpV4Address fromDotSeparatedString(const QString& text);
    static QString toDotSeparatedString(quint32 value);

    bool isNull() const { return m_isNull; }
    quint32 value() const { return m_value; }

private:
    bool m_isNull = true;
    quint32 m_value = 0;
};
