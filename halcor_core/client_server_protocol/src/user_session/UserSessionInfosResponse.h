/*
 * Declares the response that returns a user's id with the list of session infos, shown by its
 * size.
 */
#pragma once

#include "UserSessionInfo.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSessionInfoSerializer;

class UserSessionInfosResponse : public Response {
    RESPONSE(UserSessionInfosResponse, (userId, Int64),
             (userSessionInfos, ShownBySize<Encoded<UserSessionInfoList, UserSessionInfoSerializer>>))
};

} // namespace client_server_protocol
