#pragma once

#include "AttachmentState.h"
#include "core/Message.h"

namespace client_server_protocol {

class UpdateAttachmentStateRequest : public Request {
    REQUEST(UpdateAttachmentStateRequest, (attachmentId, Int64), (attachmentState, Enum<AttachmentState>))
};

class UpdateAttachmentStateResponse : public Response {
    RESPONSE(UpdateAttachmentStateResponse)
};

} // namespace client_server_protocol
