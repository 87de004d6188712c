#pragma once

#include "NamedEnum.h"

class UserStatus : public NamedEnum<UserStatus> {
public:
    enum Value : qint8 { Active = 0, Suspended = 1, DeletionInProgress = 2 };

    constexpr UserStatus(Value value = Active) : NamedEnum(value) {}

    bool isTransitionAllowed(Value newValue) const;

    static constexpr Entry entries[] = {
        {Active, "Active"},
        {Suspended, "Suspended"},
        {DeletionInProgress, "DeletionInProgress"},
    };
    // A status that this program doesn't know must not let anybody in.
    static constexpr Value fallback = Suspended;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
};
