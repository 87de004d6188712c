#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RenameAttachmentRequest : public Request {
    REQUEST(RenameAttachmentRequest, (attachmentId, Int64), (attachmentFileName, String))

public:
    static constexpr bool HidesRequestId = true;
};

class RenameAttachmentResponse : public Response {
    RESPONSE(RenameAttachmentResponse)
};

} // namespace client_server_protocol
