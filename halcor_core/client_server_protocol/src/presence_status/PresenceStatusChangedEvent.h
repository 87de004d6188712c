/*
 * Announces presence statuses as a map, so one event can cover several users.
 */
#pragma once

#include "PresenceStatuses.h"
#include "core/Message.h"

namespace client_server_protocol {

class PresenceStatusChangedEvent : public NetworkMessage {
    EVENT(PresenceStatusChangedEvent, (presenceStatuses, PresenceStatuses))
};

} // namespace client_server_protocol
