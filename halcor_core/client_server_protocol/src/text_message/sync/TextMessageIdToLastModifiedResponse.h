/*
 * Answers with the last-modified map and repeats the room and requested range, so the receiver can
 * tell which ids it covers.
 */
#pragma once

#include "EntityIdToLastModifiedMap.h"
#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessageIdToLastModifiedResponse : public Response {
    DATA_RESPONSE(TextMessageIdToLastModifiedResponse, (roomId, Int64),
                  (requestedTextMessageIdRange, IdRange),
                  (textMessageIdToLastModifiedMap, Encoded<EntityIdToLastModifiedMap, NetworkMessageUtil>))
};

} // namespace client_server_protocol
