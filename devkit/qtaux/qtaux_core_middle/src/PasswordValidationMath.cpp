/*
 * Estimates entropy as length times log2 of the pool size, and maps every 15 bits to one strength
 * level.
 */
#include "PasswordValidationMath.h"

#include "PrintableAscii.h"

#include <algorithm>
#include <cmath>

namespace {

bool isDigit(QChar character) {
    return character >= u'0' && character <= u'9';
}

bool isUppercase(QChar character) {
    return character >= u'A' && character <= u'Z';
}

bool isLowercase(QChar character) {
    return character >= u'a' && character <= u'z';
}

bool isSpecial(QChar character) {
    return isPrintableAscii(character) && !isDigit(character) && !isUppercase(character) &&
           !isLowercase(character);
}

// How many characters somebody has to try for each place.
int poolSize(const QString& password) {
    const auto sizeIfUsed = [&password](bool (*isInClass)(QChar), int size) {
        return std::any_of(password.cbegin(), password.cend(), isInClass) ? size : 0;
    };
    // A class counts in full once one of its characters occurs: "ab1" gives 26 + 10 = 36.
    return sizeIfUsed(isDigit, 10) + sizeIfUsed(isUppercase, 26) + sizeIfUsed(isLowercase, 26) +
           sizeIfUsed(isSpecial, 32);
}

} // namespace

double PasswordValidationMath::passwordEntropy(const QString& password) {
    // Without this, 0 times log2(0) would be NaN, which the clamp in passwordStrength() would not
    // catch.
    if (password.isEmpty())
        return 0;
    QString collapsed = password;
    // Only neighbours are merged: "aab1" shrinks to 3 characters, about 15.5 bits, but "abab"
    // keeps 4.
    collapsed.erase(std::unique(collapsed.begin(), collapsed.end()), collapsed.end());
    return collapsed.size() * std::log2(poolSize(password));
}

PasswordStrength PasswordValidationMath::passwordStrength(const QString& password) {
    // Clamped before the cast, which infinity would not survive.
    const double level = std::clamp(passwordEntropy(password) / 15.0, 1.0, 5.0);
    // The cast cuts: eight different lower-case letters have 37.6 bits, level 2.5, so Weak. The
    // lower clamp means that Unacceptable never comes from here.
    return PasswordStrength::fromInt(static_cast<int>(level));
}
