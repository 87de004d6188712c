#pragma once

#include "NamedEnum.h"

class VideoCodingFormat : public NamedEnum<VideoCodingFormat> {
public:
    enum Value : qint8 { Undefined = 0, H264 = 1, H265 = 2, VP9 = 3, AV1 = 4 };

    constexpr VideoCodingFormat(Value value = Undefined) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {Undefined, "Undefined"}, {H264, "H264"}, {H265, "H265"}, {VP9, "VP9"}, {AV1, "AV1"},
    };
    static constexpr Value fallback = Undefined;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
    static constexpr const char* unnamedValueText = "Unhandled case:";
};
