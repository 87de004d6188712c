#pragma once

#include "NamedEnum.h"

// What one source of permissions says about a permission. Inherited leaves the
// answer to a more general source.
class PermissionState : public NamedEnum<PermissionState> {
public:
    enum Value : qint8 { Denied = 0, Granted = 1, Inherited = 2 };

    constexpr PermissionState(Value value = Inherited) : NamedEnum(value) {}

    constexpr PermissionState overriddenBy(const PermissionState& specific) const {
        return specific == Inherited ? *this : specific;
    }

    static constexpr Entry entries[] = {
        {Denied, "Denied"},
        {Granted, "Granted"},
        {Inherited, "Inherited"},
    };
    static constexpr Value fallback = Inherited;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
};
