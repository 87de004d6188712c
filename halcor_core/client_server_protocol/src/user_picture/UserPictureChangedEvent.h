/*
 * Declares the event that carries a changed user picture, encoded by the forward-declared
 * UserPictureSerializer.
 */
#pragma once

#include "UserPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserPictureSerializer;

class UserPictureChangedEvent : public NetworkMessage {
    EVENT(UserPictureChangedEvent, (userPicture, Encoded<UserPicture, UserPictureSerializer>))
};

} // namespace client_server_protocol
