#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentThumbnailRequest : public Request {
    REQUEST(AttachmentThumbnailRequest, (attachmentId, Int64))
};

} // namespace client_server_protocol
