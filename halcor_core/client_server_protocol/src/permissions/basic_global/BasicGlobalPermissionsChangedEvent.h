/*
 * Announces the basic global permissions by carrying the full value, not a difference, with
 * HidesNullMark on.
 */
#pragma once

#include "GlobalPermissions.h"
#include "core/Message.h"

namespace client_server_protocol {

class BasicGlobalPermissionsChangedEvent : public NetworkMessage {
    EVENT(BasicGlobalPermissionsChangedEvent, (basicGlobalPermissions, CheckedSelfEncoded<GlobalPermissions>))
    static constexpr bool HidesNullMark = true;
};

} // namespace client_server_protocol
