/*
 * Declares the response that names the updated text message, with -1 as the initial id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UpdateTextMessageResponse : public Response {
    RESPONSE(UpdateTextMessageResponse, (updatedTextMessageId, Initially<Int64, -1>))
};

} // namespace client_server_protocol
