/*
 * Returns the id of the new text message, which is -1 until set.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CreateTextMessageResponse : public Response {
    RESPONSE(CreateTextMessageResponse, (createdTextMessageId, Initially<Int64, -1>))
};

} // namespace client_server_protocol
