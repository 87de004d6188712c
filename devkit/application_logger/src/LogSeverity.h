#pragma once

#include "NamedEnum.h"

class LogSeverity : public NamedEnum<LogSeverity> {
public:
    enum Value : qint8 { Fatal = 0, Critical = 1, Warning = 2, Info = 3, Debug = 4 };

    constexpr LogSeverity(Value value = Debug) : NamedEnum(value) {}

    static constexpr LogSeverity fromMessageType(QtMsgType type) {
        switch (type) {
        case QtFatalMsg:
            return Fatal;
        case QtCriticalMsg:
            return Critical;
        case QtWarningMsg:
            return Warning;
        case QtInfoMsg:
            return Info;
        case QtDebugMsg:
            break;
        }
        return Debug;
    }

    static constexpr Entry entries[] = {
        {Fatal, "Fatal"}, {Critical, "Critical"}, {Warning, "Warning"}, {Info, "Info"}, {Debug, "Debug"}};
    static constexpr Value fallback = Debug;
};
