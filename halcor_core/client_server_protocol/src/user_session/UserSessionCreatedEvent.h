/*
 * Declares the event that carries the info of a newly created user session, encoded by
 * UserSessionInfoSerializer.
 */
#pragma once

#include "UserSessionInfo.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserSessionInfoSerializer;

class UserSessionCreatedEvent : public NetworkMessage {
    EVENT(UserSessionCreatedEvent, (userSessionInfo, Encoded<UserSessionInfo, UserSessionInfoSerializer>))
};

} // namespace client_server_protocol
