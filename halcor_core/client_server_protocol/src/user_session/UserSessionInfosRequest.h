/*
 * Declares the request for the session infos of one user.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserSessionInfosRequest : public Request {
    REQUEST(UserSessionInfosRequest, (userId, Int64))
};

} // namespace client_server_protocol
