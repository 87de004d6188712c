/*
 * Answers a frame upload with the server's UTC milliseconds and has no error element.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class TransmitSvcVideoFrameResponse : public Response {
    DATA_RESPONSE(TransmitSvcVideoFrameResponse, (serverUtcTimestampInMillis, Int64))
};

} // namespace client_server_protocol
