/*
 * Declares the data response that returns the found users as a list.
 */
#pragma once

#include "UserList.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSerializer;

class SearchUserResponse : public Response {
    DATA_RESPONSE(SearchUserResponse, (foundUsers, ShownBySize<Encoded<QList<User>, UserSerializer>>))
public:
    // Accepts a UserList and delegates to the constructor that takes the plain list.
    SearchUserResponse(int requestId, const UserList& foundUsers)
        : SearchUserResponse(requestId, foundUsers.users()) {}
};

} // namespace client_server_protocol
