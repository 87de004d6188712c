/*
 * Tells which users a given user allows to control the screen in a room; an id starts at -1.
 */
#pragma once

#include "EnabledUserIds.h"
#include "core/Message.h"

namespace client_server_protocol {

class RemoteControlEnabledEvent : public NetworkMessage {
    EVENT(RemoteControlEnabledEvent, (allowerUserId, Initially<Int64, -1>), (roomId, Initially<Int64, -1>),
          (enabledUserIds, EnabledUserIds))
};

} // namespace client_server_protocol
