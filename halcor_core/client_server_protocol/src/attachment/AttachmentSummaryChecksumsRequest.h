/*
 * Asks for the attachment checksums of rooms, based on a page size.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSummaryChecksumsRequest : public Request {
    REQUEST(AttachmentSummaryChecksumsRequest, (attachmentsPerPage, WhenExactly<2, Int32, 10>))
};

} // namespace client_server_protocol
