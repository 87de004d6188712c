#pragma once

#include <QByteArray>

// The identifier octets that begin an element. Tag numbers from 128 up don't occur.
class Asn1Tag {
public:
    enum Class { Universal = 0, Application = 1, ContextSpecific = 2, Private = 3 };
    enum Form { Primitive = 0, Constructed = 1 };

    constexpr Asn1Tag() = default;
    constexpr Asn1Tag(Class tagClass, Form form, quint32 number)
        : m_isNull(false), m_class(tagClass), m_form(form), m_number(number) {}

    constexpr bool isNull() const { return m_isNull; }
    constexpr Class tagClass() const { return m_class; }
    constexpr Form form() const { return m_form; }
    constexpr quint32 number() const { return m_number; }

    QByteArray toByteArray() const;
    // Null when the view doesn't begin with a whole one; otherwise the view then begins behind it.
    static Asn1Tag takeFrom(QByteArrayView* bytes);

    friend constexpr bool operator==(const Asn1Tag& left, const Asn1Tag& right) {
        return left.m_class == right.m_class && left.m_form == right.m_form &&
               left.m_number == right.m_number;
    }

private:
    bool m_isNull = true;
    Class m_class = Universal;
    Form m_form = Primitive;
    quint32 m_number = 0;
};
