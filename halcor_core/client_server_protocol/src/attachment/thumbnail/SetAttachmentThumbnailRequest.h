#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetAttachmentThumbnailRequest : public Request {
    REQUEST(SetAttachmentThumbnailRequest, (attachmentId, Int64),
            (thumbnailImageData, ShownByLength<ByteArray>))
};

class SetAttachmentThumbnailResponse : public Response {
    RESPONSE(SetAttachmentThumbnailResponse)
};

} // namespace client_server_protocol
