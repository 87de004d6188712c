/*
 * Asks for attachments by their ids, which its text shows by size.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentsRequest : public Request {
    REQUEST(AttachmentsRequest, (attachmentIds, ShownBySize<PackedIds>))
};

} // namespace client_server_protocol
