#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentThumbnailResponse : public Response {
    RESPONSE(AttachmentThumbnailResponse, (attachmentId, Int64),
             (thumbnailImageData, ShownByLength<ByteArray>))
};

} // namespace client_server_protocol
