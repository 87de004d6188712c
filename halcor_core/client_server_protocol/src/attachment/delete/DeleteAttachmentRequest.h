/*
 * Asks to delete one attachment by its id; the response adds no fields of its own.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteAttachmentRequest : public Request {
    REQUEST(DeleteAttachmentRequest, (attachmentId, Int64))

public:
    static constexpr bool HidesRequestId = true;
};

class DeleteAttachmentResponse : public Response {
    RESPONSE(DeleteAttachmentResponse)
};

} // namespace client_server_protocol
