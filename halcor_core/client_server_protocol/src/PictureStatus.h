#pragma once

#include "NamedEnum.h"

namespace client_server_protocol {

// What a client learns about a picture of which it may have a copy.
class PictureStatus : public NamedEnum<PictureStatus> {
public:
    enum Value : qint8 { StatusNotFound = 0, StatusNotModified = 1, CreatedOrUpdated = 2 };

    constexpr PictureStatus(Value value = StatusNotModified) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{StatusNotFound, "StatusNotFound"},
                                        {StatusNotModified, "StatusNotModified"},
                                        {CreatedOrUpdated, "CreatedOrUpdated"}};
    static constexpr Value fallback = StatusNotModified;
    static constexpr const char* unknownNumberText = "Unexpected statusValue:";
    static constexpr const char* unnamedValueText = "Unexpected status:";
};

} // namespace client_server_protocol
