#pragma once

#include "NamedEnum.h"

class AttachmentUploadTaskState : public NamedEnum<AttachmentUploadTaskState> {
public:
    enum Value : qint8 { Active = 1, Paused = 2 };

    constexpr AttachmentUploadTaskState(Value value = Active) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Active, "Active"}, {Paused, "Paused"}};
    static constexpr Value fallback = Active;
};
