/*
 * Declares the request that sets a meeting's date, time and duration, and its response without
 * fields. The field type derives from SelfEncoded and replaces two of its functions.
 */
#pragma once

#include "DateTimeDuration.h"
#include "core/Message.h"

namespace client_server_protocol {

// A meeting always has a time: the null value fails the message.
struct MeetingDateTimeDuration : SelfEncoded<DateTimeDuration> {
    // Hides the base function by name, not virtually, so the field must name
    // MeetingDateTimeDuration for the null check to run.
    static bool read(const ArgList& args, qint64 index, DateTimeDuration* value);
    static void describe(ToStringHelper* text, const char* label, const DateTimeDuration& value);
};

class SetMeetingDateTimeDurationRequest : public Request {
    REQUEST(SetMeetingDateTimeDurationRequest, (textMessageId, Initially<Int64, -1>),
            (meetingDateTimeDuration, MeetingDateTimeDuration))
    static constexpr bool HidesNullMark = true;
};

class SetMeetingDateTimeDurationResponse : public Response {
    RESPONSE(SetMeetingDateTimeDurationResponse)
};

} // namespace client_server_protocol
