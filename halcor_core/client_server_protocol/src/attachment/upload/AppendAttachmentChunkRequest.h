#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AppendAttachmentChunkRequest : public Request {
    REQUEST(AppendAttachmentChunkRequest, (attachmentId, Int64), (chunkOffset, Int64),
            (chunkData, ShownBySize<ByteArray>))
};

} // namespace client_server_protocol
