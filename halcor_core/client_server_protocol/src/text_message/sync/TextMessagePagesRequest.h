/*
 * Asks for a room's text message pages, with 10 messages per page by default.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TextMessagePagesRequest : public Request {
    REQUEST(TextMessagePagesRequest, (roomId, Int64), (textMessagesPerPage, WhenExactly<3, Int32, 10>))
};

} // namespace client_server_protocol
