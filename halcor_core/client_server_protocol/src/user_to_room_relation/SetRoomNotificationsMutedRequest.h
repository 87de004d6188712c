/*
 * Mutes or unmutes a room's notifications; unless request id, room and flag are the whole list,
 * the flag counts as false.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetRoomNotificationsMutedRequest : public Request {
    REQUEST(SetRoomNotificationsMutedRequest, (roomId, Int64),
            (isRoomNotificationsMuted, WhenExactly<3, Bool>))
    static constexpr bool HidesRequestId = true;
};

class SetRoomNotificationsMutedResponse : public Response {
    RESPONSE(SetRoomNotificationsMutedResponse)
};

} // namespace client_server_protocol
