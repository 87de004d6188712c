#pragma once

#include "NamedEnum.h"

class AttachmentDownloadTaskState : public NamedEnum<AttachmentDownloadTaskState> {
public:
    enum Value : qint8 { Active = 1, Paused = 2, Completed = 3 };

    constexpr AttachmentDownloadTaskState(Value value = Active) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Active, "Active"}, {Paused, "Paused"}, {Completed, "Completed"}};
    static constexpr Value fallback = Active;
};
