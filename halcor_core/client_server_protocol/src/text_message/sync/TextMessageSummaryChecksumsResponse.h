/*
 * Answers with one map from room id to checksum, so one reply can cover many rooms.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessageSummaryChecksumsResponse : public Response {
    DATA_RESPONSE(TextMessageSummaryChecksumsResponse, (roomIdToChecksumMap, RoomChecksums))
};

} // namespace client_server_protocol
