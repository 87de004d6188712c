/*
 * Packs dotted IPv4 text into a 32-bit number and writes such a number as text.
 */
#include "IpV4Address.h"

#include "Scalars.h"

#include <QStringList>

using namespace Qt::StringLiterals;

IpV4Address IpV4Address::fromDotSeparatedString(const QString& text) {
    const QStringList parts = text.trimmed().split(u'.');
    if (parts.size() != 4)
        return IpV4Address();

    IpV4Address address;
    for (const QString& part : parts) {
        quint8 byte = 0;
        if (!Scalars::fromString(part, &byte))
            return IpV4Address();
        address.m_value = address.m_value << 8 | byte;
    }
    address.m_isNull = false;
    return address;
}

QString IpV4Address::toDotSeparatedString(quint32 value) {
    return u"%1.%2.%3.%4"_s.arg(value >> 24).arg(value >> 16 & 0xff).arg(value >> 8 & 0xff).arg(value & 0xff);
}
