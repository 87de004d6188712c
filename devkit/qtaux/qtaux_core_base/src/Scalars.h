#pragma once

#include <QString>

// Texts to numbers. False, and no change of the output, when the text is no number or out of range.
class Scalars {
public:
    static bool fromString(const QString& text, qint64* value, int base = 10);
    static bool fromString(const QString& text, quint16* value, int base = 10);
    static bool fromString(const QString& text, quint8* value, int base = 10);
};
