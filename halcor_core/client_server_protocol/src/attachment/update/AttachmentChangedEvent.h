#pragma once

#include "Attachment.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;

class AttachmentChangedEvent : public NetworkMessage {
    EVENT(AttachmentChangedEvent, (attachment, Encoded<Attachment, AttachmentSerializer>))
};

} // namespace client_server_protocol
