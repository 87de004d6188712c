/*
 * Declares the data response that returns users as a UserSet, encoded by UserSerializer.
 */
#pragma once

#include "UserSet.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSerializer;

class UsersByUserIdsResponse : public Response {
    DATA_RESPONSE(UsersByUserIdsResponse, (users, Encoded<UserSet, UserSerializer>))
};

} // namespace client_server_protocol
