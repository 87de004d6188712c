/*
 * Announces that an attachment is gone, by its id alone.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentDeletedEvent : public NetworkMessage {
    EVENT(AttachmentDeletedEvent, (attachmentId, Int64))
};

} // namespace client_server_protocol
