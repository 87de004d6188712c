#pragma once

#include "PasswordStrength.h"

class PasswordValidationMath {
public:
    // An estimate in bits. Equal characters in a row count once; minus infinity when no
    // character is printable ASCII.
    static double passwordEntropy(const QString& password);
    static PasswordStrength passwordStrength(const QString& password);
};
