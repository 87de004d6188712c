/*
 * Declares the request for a user's picture, with a last modification time in UTC milliseconds.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserPictureRequest : public Request {
    REQUEST(UserPictureRequest, (userId, Int64), (userPictureLastModifiedUtcMillis, Int64))
};

} // namespace client_server_protocol
