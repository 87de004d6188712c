#pragma once

#include "NamedEnum.h"

// The kind of client program that a session belongs to.
class ClientType : public NamedEnum<ClientType> {
public:
    enum Value : qint8 {
        Unknown = 0,
        Windows = 1,
        MacOS = 2,
        LinuxDesktop = 3,
        Android = 4,
        iOS = 5,
        Web = 6
    };

    constexpr ClientType(Value value = Unknown) : NamedEnum(value) {}

    constexpr bool isMobile() const { return value() == Android || value() == iOS; }

    static constexpr Entry entries[] = {
        {Unknown, "Unknown"}, {Windows, "Windows"}, {MacOS, "MacOS"}, {LinuxDesktop, "LinuxDesktop"},
        {Android, "Android"}, {iOS, "iOS"},         {Web, "Web"},
    };
    static constexpr Value fallback = Unknown;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
};
