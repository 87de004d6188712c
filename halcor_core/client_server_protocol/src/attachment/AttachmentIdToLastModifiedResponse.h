/*
 * Answers AttachmentIdToLastModifiedRequest with a map by attachment id, and repeats room and
 * range so that the receiver knows what it covers.
 */
#pragma once

#include "EntityIdToLastModifiedMap.h"
#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentIdToLastModifiedResponse : public Response {
    DATA_RESPONSE(AttachmentIdToLastModifiedResponse, (roomId, Int64), (requestedAttachmentIdRange, IdRange),
                  (attachmentIdToLastModifiedMap, Encoded<EntityIdToLastModifiedMap, NetworkMessageUtil>))
};

} // namespace client_server_protocol
