/*
 * Announces a room picture, with RoomPictureSerializer as its encoder, which is only
 * forward-declared here.
 */
#pragma once

#include "RoomPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

class RoomPictureSerializer;

class RoomPictureChangedEvent : public NetworkMessage {
    EVENT(RoomPictureChangedEvent, (roomPicture, Encoded<RoomPicture, RoomPictureSerializer>))
};

} // namespace client_server_protocol
