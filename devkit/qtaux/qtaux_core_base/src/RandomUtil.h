#pragma once

#include <QByteArray>

class RandomUtil {
public:
    // Good enough for session ids, tokens and passwords.
    static QByteArray randomByteArray(int length);
    // True with the given probability: never at 0 or below, always at 1 or above.
    static bool randomDecision(double probability);
};
