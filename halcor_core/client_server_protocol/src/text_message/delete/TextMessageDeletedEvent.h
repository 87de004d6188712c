/*
 * Event that names a deleted text message by its id alone.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TextMessageDeletedEvent : public NetworkMessage {
    EVENT(TextMessageDeletedEvent, (textMessageId, Int64))
};

} // namespace client_server_protocol
