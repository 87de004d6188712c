#pragma once

#include "TextMessageSet.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessageSerializer;

// Sends only the first of its text messages when all of them are too much for one message.
class TextMessagesResponse : public Response {
    DATA_RESPONSE(TextMessagesResponse,
                  (textMessages, ShownBySize<ThenUnusedEnd<Encoded<TextMessageSet, TextMessageSerializer>>>))
};

} // namespace client_server_protocol
