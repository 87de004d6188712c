/*
 * Asks when the attachments of one room within a range of ids were last modified.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentIdToLastModifiedRequest : public Request {
    REQUEST(AttachmentIdToLastModifiedRequest, (roomId, Int64), (attachmentIdRange, IdRange))
};

} // namespace client_server_protocol
