/*
 * Declares the request that sets four separate sets of room ids, for listening, talking, watching
 * and streaming video, and its response without fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserIntercomSummaryRequest : public Request {
    REQUEST(SetUserIntercomSummaryRequest, (listenInRoomIds, Int64Set), (talkToRoomIds, Int64Set),
            (watchVideoInRoomIds, Int64Set), (streamVideoToRoomIds, Int64Set))
};

class SetUserIntercomSummaryResponse : public Response {
    RESPONSE(SetUserIntercomSummaryResponse)
};

} // namespace client_server_protocol
