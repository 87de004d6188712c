/*
 * Declares the request that deletes the session with the given id hash, and its response without
 * fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteUserSessionRequest : public Request {
    REQUEST(DeleteUserSessionRequest, (userSessionIdHash, ByteArray))
    void describe(ToStringHelper& text) const;
};

class DeleteUserSessionResponse : public Response {
    RESPONSE(DeleteUserSessionResponse)
};

} // namespace client_server_protocol
