/*
 * Carries the set of users who may control the screen in a room, not a single change; the response
 * has no fields.
 */
#pragma once

#include "EnabledUserIds.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetRemoteControlEnabledRequest : public Request {
    REQUEST(SetRemoteControlEnabledRequest, (roomId, Initially<Int64, -1>), (enabledUserIds, EnabledUserIds))
};

class SetRemoteControlEnabledResponse : public Response {
    RESPONSE(SetRemoteControlEnabledResponse)
};

} // namespace client_server_protocol
