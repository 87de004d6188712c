#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentChunkRequest : public Request {
    REQUEST(AttachmentChunkRequest, (attachmentId, Int64), (dataChunkOffset, Int64),
            (dataChunkLength, WhenAtLeast<4, Int32, 1024000>))
};

} // namespace client_server_protocol
