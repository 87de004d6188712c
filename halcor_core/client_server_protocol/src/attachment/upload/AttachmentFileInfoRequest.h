#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentFileInfoRequest : public Request {
    REQUEST(AttachmentFileInfoRequest, (attachmentId, Int64))
};

} // namespace client_server_protocol
