#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// The text message id -1 stands for the sender's last message in the room.
class CreateAttachmentRequest : public Request {
    REQUEST(CreateAttachmentRequest, (roomId, Int64), (textMessageId, Int64), (fileName, String),
            (fileSize, Int64))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
