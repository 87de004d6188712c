/*
 * Turns a strength into what people see, a translated name and a colour. Both cope with a number
 * outside the enum: the name falls back to name(), the colour to an empty string.
 */
#include "PasswordStrength.h"

#include "ValidatorTexts.h"

QString PasswordStrength::displayName() const {
    switch (value()) {
    case Unacceptable:
        return ValidatorTexts::unacceptablyWeak.text();
    case VeryWeak:
        return ValidatorTexts::veryWeak.text();
    case Weak:
        return ValidatorTexts::weak.text();
    case Reasonable:
        return ValidatorTexts::moderate.text();
    case Strong:
        return ValidatorTexts::strong.text();
    case VeryStrong:
        return ValidatorTexts::veryStrong.text();
    }
    return name();
}

QString PasswordStrength::colorName() const {
    // Indexed by the enum's value, so the order must follow it: Strong is 4 and gives "#a8f000".
    static constexpr const char* colors[] = {"#ff0000", "#ff8000", "#ffb000",
                                             "#d8d800", "#a8f000", "#00e000"};
    return isKnown(value()) ? QString::fromLatin1(colors[value()]) : QString();
}
