#pragma once

#include "NamedEnum.h"

class PasswordStrength : public NamedEnum<PasswordStrength, int> {
public:
    enum Value : int { Unacceptable = 0, VeryWeak = 1, Weak = 2, Reasonable = 3, Strong = 4, VeryStrong = 5 };

    constexpr PasswordStrength(Value value = Unacceptable) : NamedEnum(value) {}

    // For people: the name in their language and an HTML colour from red to green.
    QString displayName() const;
    QString colorName() const;

    static constexpr Entry entries[] = {
        {Unacceptable, "Unacceptable"}, {VeryWeak, "VeryWeak"}, {Weak, "Weak"},
        {Reasonable, "Reasonable"},     {Strong, "Strong"},     {VeryStrong, "VeryStrong"},
    };
    static constexpr Value fallback = Unacceptable;
};
