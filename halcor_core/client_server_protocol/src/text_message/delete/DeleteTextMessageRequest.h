/*
 * Asks for one text message to be deleted by its id; the reply has no fields to name it.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DeleteTextMessageRequest : public Request {
    REQUEST(DeleteTextMessageRequest, (textMessageId, Int64))
    static constexpr bool HidesRequestId = true;
};

class DeleteTextMessageResponse : public Response {
    RESPONSE(DeleteTextMessageResponse)
};

} // namespace client_server_protocol
