#pragma once

#include "NamedEnum.h"

class TextMessageType : public NamedEnum<TextMessageType, qint16> {
public:
    enum Value : qint16 { Regular = 0, Issue = 256, Meeting = 512 };

    constexpr TextMessageType(Value value = Regular) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Regular, "Regular"}, {Issue, "Issue"}, {Meeting, "Meeting"}};
    static constexpr Value fallback = Regular;
};
