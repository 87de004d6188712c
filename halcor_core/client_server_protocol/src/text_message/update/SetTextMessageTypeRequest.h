/*
 * Declares the request that sets a text message's type, and its response. The enum names Int16 as
 * its wire type, as UpdateTextMessageRequest does for the same field.
 */
#pragma once

#include "TextMessageType.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetTextMessageTypeRequest : public Request {
    REQUEST(SetTextMessageTypeRequest, (textMessageId, Initially<Int64, -1>),
            (textMessageType, Enum<TextMessageType, Int16>))
    static constexpr bool HidesNullMark = true;
};

class SetTextMessageTypeResponse : public Response {
    RESPONSE(SetTextMessageTypeResponse)
};

} // namespace client_server_protocol
