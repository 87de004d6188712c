#pragma once

#include "PresenceStatus.h"
#include "core/WireTypes.h"

#include <QMap>

namespace client_server_protocol {

class NetworkMessageUtil;

using PresenceStatuses = ShownAsMap<Encoded<QMap<qint64, PresenceStatus>, NetworkMessageUtil>>;

} // namespace client_server_protocol
