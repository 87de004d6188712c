/*
 * Names the field type for a map from 64-bit ids to presence statuses.
 */
#pragma once

#include "PresenceStatus.h"
#include "WireTypes.h"

#include <QMap>

namespace client_server_protocol {

using namespace wire;

class NetworkMessageUtil;

using PresenceStatuses = ShownAsMap<Encoded<QMap<qint64, PresenceStatus>, NetworkMessageUtil>>;

} // namespace client_server_protocol
