#pragma once

#include "NamedEnum.h"

class LocalDataItemDataType : public NamedEnum<LocalDataItemDataType> {
public:
    enum Value : qint8 { Undefined = 0, TextMessagesReadTimestamps = 1, StorageCache = 2 };

    constexpr LocalDataItemDataType(Value value = Undefined) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Undefined, "Undefined"},
                                        {TextMessagesReadTimestamps, "TextMessagesReadTimestamps"},
                                        {StorageCache, "StorageCache"}};
    static constexpr Value fallback = Undefined;
};
