/*
 * Declares the data response that returns a picture with its user id and a status. Its own
 * describe, in UserPictureMessages.cpp, chooses the labels of these fields.
 */
#pragma once

#include "PictureStatus.h"
#include "UserPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserPictureSerializer;

class UserPictureResponse : public Response {
public:
    using Status = PictureStatus;

    DATA_RESPONSE(UserPictureResponse, (status, Enum<Status>), (userId, Int64),
                  (userPicture, Encoded<UserPicture, UserPictureSerializer>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
