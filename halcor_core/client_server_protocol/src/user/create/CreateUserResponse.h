/*
 * Declares the response that hands back the created user, encoded by the forward-declared
 * UserSerializer.
 */
#pragma once

#include "User.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSerializer;

class CreateUserResponse : public Response {
    RESPONSE(CreateUserResponse, (createdUser, Encoded<User, UserSerializer>))
};

} // namespace client_server_protocol
