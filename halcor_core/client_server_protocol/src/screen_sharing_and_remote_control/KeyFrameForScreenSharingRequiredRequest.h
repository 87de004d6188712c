/*
 * Asks one screen publisher in a room for a key frame; both ids start at -1 and the response has
 * no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class KeyFrameForScreenSharingRequiredRequest : public Request {
    REQUEST(KeyFrameForScreenSharingRequiredRequest, (roomId, Initially<Int64, -1>),
            (screenPublisherUserId, Initially<Int64, -1>))
};

class KeyFrameForScreenSharingRequiredResponse : public Response {
    RESPONSE(KeyFrameForScreenSharingRequiredResponse)
};

} // namespace client_server_protocol
