/*
 * Declares the request that replaces a text message's type, markup type, text and properties; the
 * properties are shown by their size.
 */
#pragma once

#include "TextMarkupType.h"
#include "TextMessageType.h"
#include "core/Message.h"

namespace client_server_protocol {

class UpdateTextMessageRequest : public Request {
    REQUEST(UpdateTextMessageRequest, (textMessageId, Int64), (textMessageType, Enum<TextMessageType, Int16>),
            (textMarkupType, Enum<TextMarkupType>), (text, String), (properties, ShownBySize<ByteArray>))
};

} // namespace client_server_protocol
