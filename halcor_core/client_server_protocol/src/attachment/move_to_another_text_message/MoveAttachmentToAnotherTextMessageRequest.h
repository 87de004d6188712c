#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class MoveAttachmentToAnotherTextMessageRequest : public Request {
    REQUEST(MoveAttachmentToAnotherTextMessageRequest, (attachmentIdToBeMoved, Int64),
            (textMessageIdToMoveInto, Int64))

public:
    static constexpr bool HidesRequestId = true;
};

class MoveAttachmentToAnotherTextMessageResponse : public Response {
    RESPONSE(MoveAttachmentToAnotherTextMessageResponse)
};

} // namespace client_server_protocol
