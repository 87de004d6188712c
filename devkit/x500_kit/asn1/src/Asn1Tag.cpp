/*
 * Packs class, form and number of a tag into one octet, or into two for numbers from 31 to 127,
 * and unpacks them again.
 */
#include "Asn1Tag.h"

namespace {

// All five low bits set mean that the number is in the next octet, so 30 is the largest that fits
// the first.
constexpr quint32 NumberFollows = 0x1f;
constexpr quint32 EndOfNumbers = 0x80;

} // namespace

QByteArray Asn1Tag::toByteArray() const {
    // Context-specific, constructed and number 3 give 80 + 20 + 03 = a3 in hex.
    const quint32 classAndForm = m_class << 6 | m_form << 5;
    if (m_number < NumberFollows)
        return QByteArray(1, char(classAndForm | m_number));
    if (m_number >= EndOfNumbers)
        return QByteArray();
    return QByteArray(1, char(classAndForm | NumberFollows)) + char(m_number);
}

Asn1Tag Asn1Tag::takeFrom(QByteArrayView* bytes) {
    if (bytes->isEmpty())
        return Asn1Tag();
    const auto first = quint8(bytes->front());
    quint32 number = first & NumberFollows;
    qsizetype size = 1;
    if (number == NumberFollows) {
        // A top bit set here announces yet another octet of the number. The view isn't moved in
        // this case.
        if (bytes->size() < 2 || quint8((*bytes)[1]) >= EndOfNumbers)
            return Asn1Tag();
        number = quint8((*bytes)[1]);
        size = 2;
    }
    *bytes = bytes->sliced(size);
    return Asn1Tag(Class(first >> 6), Form(first >> 5 & 1), number);
}
