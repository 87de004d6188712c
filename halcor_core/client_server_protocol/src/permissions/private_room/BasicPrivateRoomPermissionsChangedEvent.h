/*
 * Announces the basic private room permissions; no room id is sent, as the value belongs to no
 * single room.
 */
#pragma once

#include "RoomPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class BasicPrivateRoomPermissionsChangedEvent : public NetworkMessage {
    EVENT(BasicPrivateRoomPermissionsChangedEvent,
          (basicPrivateRoomPermissions, CheckedSelfEncoded<RoomPermissions>))
    static constexpr bool HidesNullMark = true;
};

} // namespace client_server_protocol
