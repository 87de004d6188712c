#pragma once

#include "NamedEnum.h"

class RoomType : public NamedEnum<RoomType> {
public:
    enum Value : qint8 { Private = 0, Public = 1 };

    constexpr RoomType(Value value = Private) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Private, "Private"}, {Public, "Public"}};
    static constexpr Value fallback = Private;
};
