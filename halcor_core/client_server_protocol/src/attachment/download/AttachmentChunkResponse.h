#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentChunkResponse : public Response {
    RESPONSE(AttachmentChunkResponse, (attachmentId, Int64), (offset, Int64), (data, ShownBySize<ByteArray>))
};

} // namespace client_server_protocol
