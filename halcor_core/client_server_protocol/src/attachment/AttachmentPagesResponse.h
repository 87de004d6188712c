/*
 * Carries the pages of a room's attachments. NetworkMessageUtil, which encodes them, is only
 * declared here.
 */
#pragma once

#include "EntityPageList.h"
#include "core/Message.h"

namespace client_server_protocol {

class NetworkMessageUtil;

class AttachmentPagesResponse : public Response {
    DATA_RESPONSE(AttachmentPagesResponse, (roomId, Int64),
                  (attachmentPages, Encoded<EntityPageList, NetworkMessageUtil>))
};

} // namespace client_server_protocol
