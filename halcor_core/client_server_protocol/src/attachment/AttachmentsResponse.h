/*
 * Carries the requested attachments, encoded by AttachmentSerializer and shown in the text by size
 * only.
 */
#pragma once

#include "AttachmentSet.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;

class AttachmentsResponse : public Response {
    DATA_RESPONSE(AttachmentsResponse,
                  (attachments, ShownBySize<Encoded<AttachmentSet, AttachmentSerializer>>))
};

} // namespace client_server_protocol
