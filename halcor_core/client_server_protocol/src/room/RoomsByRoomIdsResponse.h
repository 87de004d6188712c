/*
 * Returns a set of rooms together with user-to-room relations.
 */
#pragma once

#include "RoomSet.h"
#include "UserToRoomRelationSet.h"
#include "core/Message.h"

namespace client_server_protocol {

// A declaration is enough here; RoomMessages.cpp includes both encoders' headers.
class NetworkMessageUtil;
class RoomSerializer;

class RoomsByRoomIdsResponse : public Response {
    DATA_RESPONSE(RoomsByRoomIdsResponse, (rooms, Encoded<RoomSet, RoomSerializer>),
                  (userToRoomRelations, Encoded<UserToRoomRelationSet, NetworkMessageUtil>))
};

} // namespace client_server_protocol
