/*
 * Event that brings a UserSelfRegistrationOptions value to its receiver, without the secrets flag
 * of the SMTP messages.
 */
#pragma once

#include "core/Message.h"

#include "UserSelfRegistrationOptions.h"

namespace client_server_protocol {

class UserSelfRegistrationOptionsChangedEvent : public NetworkMessage {
    EVENT(UserSelfRegistrationOptionsChangedEvent,
          (userSelfRegistrationOptions, SelfEncoded<UserSelfRegistrationOptions>))
};

} // namespace client_server_protocol
