/*
 * Declares the event that carries the changed info of a session, in the same encoding as
 * UserSessionCreatedEvent.
 */
#pragma once

#include "UserSessionInfo.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSessionInfoSerializer;

class UserSessionInfoChangedEvent : public NetworkMessage {
    EVENT(UserSessionInfoChangedEvent, (userSessionInfo, Encoded<UserSessionInfo, UserSessionInfoSerializer>))
};

} // namespace client_server_protocol
