#pragma once

#include <QByteArray>

class ByteArrayUtil {
public:
    // Unlike QByteArray::fromHex, refuses what is not hexadecimal: it logs it and leaves the output alone.
    static bool fromHex(const QByteArray& hex, QByteArray* bytes);
};
