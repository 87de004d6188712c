#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Counts the stored bytes, and after the last one those whose checksum the server has verified.
class AttachmentUploadProgressEvent : public NetworkMessage {
    EVENT(AttachmentUploadProgressEvent, (attachmentId, Int64), (numberOfBytesDone, Int64))
};

} // namespace client_server_protocol
