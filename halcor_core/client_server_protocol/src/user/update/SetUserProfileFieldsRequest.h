/*
 * Declares the request that sets a user's profile fields, sent as one UserProperties value that
 * encodes itself, and its response without fields.
 */
#pragma once

#include "UserProperties.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetUserProfileFieldsRequest : public Request {
    REQUEST(SetUserProfileFieldsRequest, (userId, Int64), (userProfileFields, SelfEncoded<UserProperties>))
    static constexpr bool HidesRequestId = true;
};

class SetUserProfileFieldsResponse : public Response {
    RESPONSE(SetUserProfileFieldsResponse)
};

} // namespace client_server_protocol
