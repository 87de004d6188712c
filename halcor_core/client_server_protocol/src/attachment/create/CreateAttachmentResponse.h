#pragma once

#include "Attachment.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;

// Holds a null attachment when none was created.
class CreateAttachmentResponse : public Response {
    RESPONSE(CreateAttachmentResponse, (attachment, Encoded<Attachment, AttachmentSerializer>))

public:
    static constexpr bool DropsReceivedError = true;
};

} // namespace client_server_protocol
