/*
 * Numbers and names the message priorities, from 0 for Blocker to 5 for Trivial.
 */
#pragma once

#include "NamedEnum.h"

class TextMessagePriority : public NamedEnum<TextMessagePriority> {
public:
    enum Value : qint8 { Blocker = 0, Critical = 1, High = 2, Normal = 3, Low = 4, Trivial = 5 };

    /* The default is Normal, 3. A zero means Blocker, so it cannot stand for "not set". */
    constexpr TextMessagePriority(Value value = Normal) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Blocker, "Blocker"}, {Critical, "Critical"}, {High, "High"},
                                        {Normal, "Normal"},   {Low, "Low"},           {Trivial, "Trivial"}};
    static constexpr Value fallback = Normal;
};
