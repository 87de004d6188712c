/*
 * Declares the request that searches for users by a phrase, sent as a string.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SearchUserRequest : public Request {
    REQUEST(SearchUserRequest, (searchPhrase, String))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
