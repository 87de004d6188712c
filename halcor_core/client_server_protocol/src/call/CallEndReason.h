#pragma once

#include "NamedEnum.h"

namespace client_server_protocol {

class CallEndReason : public NamedEnum<CallEndReason> {
public:
    enum Value : qint8 {
        Unknown = 0,
        DialingCanceled = 1,
        ResponseTimedOut = 2,
        CallDeclined = 3,
        CallCompleted = 4,
        CalleeIsBusy = 5,
        CalleeIsNotLoggedInError = 6,
        CalleeIsWrongError = 7
    };

    constexpr CallEndReason(Value value = Unknown) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {Unknown, "Unknown"},
        {DialingCanceled, "DialingCanceled"},
        {ResponseTimedOut, "ResponseTimedOut"},
        {CallDeclined, "CallDeclined"},
        {CallCompleted, "CallCompleted"},
        {CalleeIsBusy, "CalleeIsBusy"},
        {CalleeIsNotLoggedInError, "CalleeIsNotLoggedInError"},
        {CalleeIsWrongError, "CalleeIsWrongError"},
    };
    static constexpr Value fallback = Unknown;
};

} // namespace client_server_protocol
