/*
 * Asks for the last-modified values of a room's text messages within an id range.
 */
#pragma once

#include "core/EntitySyncTypes.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessageIdToLastModifiedRequest : public Request {
    REQUEST(TextMessageIdToLastModifiedRequest, (roomId, Int64), (textMessageIdRange, IdRange))
};

} // namespace client_server_protocol
