#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Without timestamps the messages count as read now.
class SetTextMessagesReadTimestampsRequest : public Request {
    REQUEST(SetTextMessagesReadTimestampsRequest, (textMessageIds, ShownBySize<Int64List>),
            (readTimestamps, ShownBySize<WhenAtLeast<3, Int64List>>))
};

class SetTextMessagesReadTimestampsResponse : public Response {
    RESPONSE(SetTextMessagesReadTimestampsResponse)
};

} // namespace client_server_protocol
