/*
 * Answers RoomPictureRequest with a status, the room id and the picture.
 */
#pragma once

#include "PictureStatus.h"
#include "RoomPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

class RoomPictureSerializer;

class RoomPictureResponse : public Response {
public:
    using Status = PictureStatus;

    // The alias above must come first, because this field list names Status.
    DATA_RESPONSE(RoomPictureResponse, (status, Enum<Status>), (roomId, Initially<Int64, -1>),
                  (roomPicture, Encoded<RoomPicture, RoomPictureSerializer>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
