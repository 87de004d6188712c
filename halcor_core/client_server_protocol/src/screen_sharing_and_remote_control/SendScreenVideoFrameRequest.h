/*
 * Carries one frame for a room but no publisher id, which ScreenVideoFrameEvent does have; the
 * response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SendScreenVideoFrameRequest : public Request {
    REQUEST(SendScreenVideoFrameRequest, (roomId, Initially<Int64, -1>),
            (screenVideoFrameData, ShownByLength<ByteArray>))
};

class SendScreenVideoFrameResponse : public Response {
    RESPONSE(SendScreenVideoFrameResponse)
};

} // namespace client_server_protocol
