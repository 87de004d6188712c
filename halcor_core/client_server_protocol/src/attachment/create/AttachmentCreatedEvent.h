/*
 * Announces a new attachment and carries all of it, encoded by AttachmentSerializer.
 */
#pragma once

#include "Attachment.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;

class AttachmentCreatedEvent : public NetworkMessage {
    EVENT(AttachmentCreatedEvent, (attachment, Encoded<Attachment, AttachmentSerializer>))
};

} // namespace client_server_protocol
