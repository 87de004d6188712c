/*
 * Answers AttachmentSummaryChecksumsRequest with a map from room ids to checksums of their
 * attachments.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSummaryChecksumsResponse : public Response {
    DATA_RESPONSE(AttachmentSummaryChecksumsResponse, (roomIdToChecksumMap, RoomChecksums))
};

} // namespace client_server_protocol
