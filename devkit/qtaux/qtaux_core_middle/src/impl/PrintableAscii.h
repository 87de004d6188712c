#pragma once

#include <QChar>

// Without the space.
constexpr bool isPrintableAscii(QChar character) {
    return character > u' ' && character <= u'~';
}
