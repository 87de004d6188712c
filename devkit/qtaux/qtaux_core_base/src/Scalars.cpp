/*
 * Wraps Qt's conversions so that the output is written only on success and a caller's default
 * survives a failure.
 */
#include "Scalars.h"

bool Scalars::fromString(const QString& text, qint64* value, int base) {
    bool isNumber = false;
    const qint64 number = text.toLongLong(&isNumber, base);
    if (isNumber)
        *value = number;
    return isNumber;
}

bool Scalars::fromString(const QString& text, quint16* value, int base) {
    bool isNumber = false;
    const quint16 number = text.toUShort(&isNumber, base);
    if (isNumber)
        *value = number;
    return isNumber;
}

bool Scalars::fromString(const QString& text, quint8* value, int base) {
    // Goes through 16 bits, as QString has no 8-bit conversion: 300 parses there and then fails
    // the range check.
    quint16 number = 0;
    if (!fromString(text, &number, base) || number > 0xff)
        return false;
    *value = quint8(number);
    return true;
}
