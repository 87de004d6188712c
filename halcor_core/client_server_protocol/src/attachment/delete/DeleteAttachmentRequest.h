#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteAttachmentRequest : public Request {
    REQUEST(DeleteAttachmentRequest, (attachmentId, Int64))
    void describe(ToStringHelper& text) const;
};

class DeleteAttachmentResponse : public Response {
    RESPONSE(DeleteAttachmentResponse)
};

} // namespace client_server_protocol
