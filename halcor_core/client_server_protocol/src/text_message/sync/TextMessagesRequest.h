/*
 * Asks for text messages by id; the log shows only how many.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessagesRequest : public Request {
    REQUEST(TextMessagesRequest, (textMessageIds, ShownBySize<PackedIds>))
};

} // namespace client_server_protocol
