/*
 * Writes and reads the length of a content: one octet for up to 127, otherwise an octet with the
 * count of those that follow, then the value in big-endian order. Reading moves the view only on
 * success, so a caller can try again with more octets.
 */
#include "Asn1Length.h"

#include <QDebug>
#include <QtEndian>

namespace {

constexpr quint8 LongForm = 0x80;
constexpr int MaxOctets = 4;

} // namespace

QByteArray Asn1Length::toByteArray(quint32 value) {
    if (value < LongForm)
        return QByteArray(1, char(value));
    // Three octets are never written, though they are read; 70000 takes four, with a leading 00.
    const int octets = value <= 0xff ? 1 : value <= 0xffff ? 2 : MaxOctets;
    const quint32 bigEndian = qToBigEndian(value);
    // The value's last octets are used: 300 is 00 00 01 2c, which gives 82 01 2c.
    return QByteArray(1, char(LongForm | octets)) +
           QByteArray(reinterpret_cast<const char*>(&bigEndian) + MaxOctets - octets, octets);
}

Asn1Length::Result Asn1Length::takeFrom(QByteArrayView* bytes, quint32* value) {
    if (bytes->isEmpty())
        return Result::Incomplete;
    const auto first = quint8(bytes->front());
    if (first < LongForm) {
        *value = first;
        *bytes = bytes->sliced(1);
        return Result::Read;
    }
    const int octets = first - LongForm;
    // A count of 0 is the indefinite form, whose end would have to be searched for; more than four
    // octets don't fit the value.
    if (octets < 1 || octets > MaxOctets) {
        qCritical() << "Unsupported Length octets number:" << octets;
        return Result::Unsupported;
    }
    // The first octet is in the view too, so its size has to exceed the count.
    if (bytes->size() <= octets)
        return Result::Incomplete;
    *value = 0;
    for (int i = 1; i <= octets; ++i)
        *value = *value << 8 | quint8((*bytes)[i]);
    *bytes = bytes->sliced(1 + octets);
    return Result::Read;
}
