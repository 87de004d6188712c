/*
 * Asks for a room's text messages above a given id, up to a limit.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class LatestTextMessagesInRoomRequest : public Request {
    REQUEST(LatestTextMessagesInRoomRequest, (roomId, Int64), (greaterThanTextMessageId, Int64),
            (maxTextMessagesLimit, Int32))
};

} // namespace client_server_protocol
