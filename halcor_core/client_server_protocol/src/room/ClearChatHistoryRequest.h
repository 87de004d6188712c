#pragma once

#include "TimeRange.h"
#include "core/Message.h"

namespace client_server_protocol {

// Clears the room's top-level text messages that are older than the age or, when the age is -1,
// those of a time range.
class ClearChatHistoryRequest : public Request {
    REQUEST(ClearChatHistoryRequest, (roomId, Int64), (topLevelTextMessageAgeInMillis, Initially<Int64, -1>),
            (topLevelTextMessageCreatedTimeRange, Spread<TimeRange, Field<Int64, &TimeRange::fromUtcInMillis>,
                                                         Field<Int64, &TimeRange::toUtcInMillis>>))
    void describe(ToStringHelper& text) const;

public:
    // The range that the request means, by this server's clock; null when that cannot be told.
    TimeRange toLocalTimeTopLevelTextMessageCreatedTimeRange() const;
};

class ClearChatHistoryResponse : public Response {
    RESPONSE(ClearChatHistoryResponse)
};

} // namespace client_server_protocol
