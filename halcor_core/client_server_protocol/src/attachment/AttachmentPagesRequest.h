/*
 * Asks for the attachments of one room in pages of a given size.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentPagesRequest : public Request {
    REQUEST(AttachmentPagesRequest, (roomId, Int64), (attachmentsPerPage, WhenExactly<3, Int32, 10>))
};

} // namespace client_server_protocol
