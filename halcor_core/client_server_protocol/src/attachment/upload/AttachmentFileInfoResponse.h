#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentFileInfoResponse : public Response {
    DATA_RESPONSE(AttachmentFileInfoResponse, (attachmentId, Int64), (isFileExistOnServer, Bool),
                  (uploadedPartSize, Int64))
};

} // namespace client_server_protocol
