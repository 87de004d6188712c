#pragma once

#include "RoomPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

// Without image data the room loses its picture.
class SetRoomPictureRequest : public Request {
    REQUEST(SetRoomPictureRequest, (roomId, Initially<Int64, -1>), (roomPictureData, ByteArray),
            (roomPictureProperties, SelfEncoded<RoomPictureProperties>))
    void describe(ToStringHelper& text) const;
};

class SetRoomPictureResponse : public Response {
    RESPONSE(SetRoomPictureResponse)
};

} // namespace client_server_protocol
