/*
 * Asks for the server id to be reset; neither request nor reply has fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ResetServerIdRequest : public Request {
    REQUEST(ResetServerIdRequest)
    static constexpr bool HidesNullMark = true;
};

class ResetServerIdResponse : public Response {
    RESPONSE(ResetServerIdResponse)
};

} // namespace client_server_protocol
