#pragma once

#include "NamedEnum.h"

// A user's presence as others see it.
class PresenceStatus : public NamedEnum<PresenceStatus> {
public:
    enum Value : qint8 {
        Undefined = 0,
        Offline = 1,
        Available = 2,
        Away = 3,
        BusyWorking = 5, // 4 is left out for good
        Sleeping = 6,
        BusyMeeting = 7
    };

    constexpr PresenceStatus(Value value = Undefined) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {Undefined, "Undefined"},     {Offline, "Offline"},   {Available, "Available"},     {Away, "Away"},
        {BusyWorking, "BusyWorking"}, {Sleeping, "Sleeping"}, {BusyMeeting, "BusyMeeting"},
    };
    static constexpr Value fallback = Undefined;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
    static constexpr const char* unnamedValueText = "Unhandled case:";
};
