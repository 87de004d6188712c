/*
 * Acknowledges a video frame with the request id and nothing else.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TransmitVideoFrameResponse : public Response {
    DATA_RESPONSE(TransmitVideoFrameResponse)
};

} // namespace client_server_protocol
