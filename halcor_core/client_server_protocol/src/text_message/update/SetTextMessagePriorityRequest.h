/*
 * Declares the request that sets one text message's priority, with an id that starts at -1 until a
 * real one is given, and its response without fields.
 */
#pragma once

#include "TextMessagePriority.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetTextMessagePriorityRequest : public Request {
    REQUEST(SetTextMessagePriorityRequest, (textMessageId, Initially<Int64, -1>),
            (textMessagePriority, Enum<TextMessagePriority>))
    static constexpr bool HidesNullMark = true;
};

class SetTextMessagePriorityResponse : public Response {
    RESPONSE(SetTextMessagePriorityResponse)
};

} // namespace client_server_protocol
