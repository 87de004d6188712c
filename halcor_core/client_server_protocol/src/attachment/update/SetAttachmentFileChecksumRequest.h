#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetAttachmentFileChecksumRequest : public Request {
    REQUEST(SetAttachmentFileChecksumRequest, (attachmentId, Int64), (attachmentFileChecksum, ByteArray))
};

class SetAttachmentFileChecksumResponse : public Response {
    RESPONSE(SetAttachmentFileChecksumResponse)
};

} // namespace client_server_protocol
