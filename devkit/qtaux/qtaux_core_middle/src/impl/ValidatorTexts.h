/*
 * Declares the messages as static constants that are defined once, in ValidatorTexts.cpp, so
 * including this header copies no strings. A new text needs a declaration here and a definition
 * there, or code that uses it does not link.
 */
#pragma once

#include "Tr.h"

// Everything that the input validators tell people.
struct ValidatorTexts {
    static const Tr tooShort;
    static const Tr tooLong;
    static const Tr lengthRequirement;
    static const Tr invalidEmailAddress;
    static const Tr invalidHostNameCharacter;
    static const Tr consecutiveDots;
    static const Tr leadingDot;
    static const Tr trailingDot;
    static const Tr numbersOnly;
    static const Tr portNumberRange;
    static const Tr asciiOnly;
    static const Tr userNameRequirement;
    static const Tr invalidPasswordCharacter;
    static const Tr strength;
    static const Tr passwordRequirement;
    static const Tr unacceptablyWeak;
    static const Tr veryWeak;
    static const Tr weak;
    static const Tr moderate;
    static const Tr strong;
    static const Tr veryStrong;
};
