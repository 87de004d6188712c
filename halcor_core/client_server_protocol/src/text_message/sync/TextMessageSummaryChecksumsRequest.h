/*
 * Asks for checksums over text messages, with 10 messages per page by default.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TextMessageSummaryChecksumsRequest : public Request {
    REQUEST(TextMessageSummaryChecksumsRequest, (textMessagesPerPage, WhenExactly<2, Int32, 10>))
};

} // namespace client_server_protocol
