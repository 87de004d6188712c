#pragma once

#include "TextMarkupType.h"
#include "TextMessageType.h"
#include "core/Message.h"

namespace client_server_protocol {

// A parent makes the new message a comment on it.
class CreateTextMessageRequest : public Request {
    REQUEST(CreateTextMessageRequest, (roomId, Int64), (parentTextMessageId, Int64),
            (textMessageType, Enum<TextMessageType, Int16>), (textMarkupType, Enum<TextMarkupType>),
            (text, String), (properties, ByteArray))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
