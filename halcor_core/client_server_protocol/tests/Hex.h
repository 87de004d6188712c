/*
 * Turns hex text into bytes; spaces between the digits are skipped.
 */
#pragma once

#include <QByteArray>

inline QByteArray hex(const char* text) {
    return QByteArray::fromHex(text);
}
