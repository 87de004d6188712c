#pragma once

#include "UserPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

// Without image data the user loses its picture.
class SetUserPictureRequest : public Request {
    REQUEST(SetUserPictureRequest, (userId, Int64), (userPictureData, ShownBySize<ByteArray>),
            (userPictureProperties, SelfEncoded<UserPictureProperties>))
    static constexpr bool HidesRequestId = true;
};

class SetUserPictureResponse : public Response {
    RESPONSE(SetUserPictureResponse)
};

} // namespace client_server_protocol
