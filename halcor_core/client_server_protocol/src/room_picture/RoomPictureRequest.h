/*
 * Asks for one room's picture and passes a last-modified time along; the room id starts at -1.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RoomPictureRequest : public Request {
    REQUEST(RoomPictureRequest, (roomId, Initially<Int64, -1>), (roomPictureLastModifiedUtcMillis, Int64))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
