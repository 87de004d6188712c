/*
 * Converts a server health sample to its message bytes and back, without state.
 */
#pragma once

#include "HalcorServerHealth.h"

namespace client_server_protocol {

class ServerHealthSerializer {
public:
    static QByteArray toByteArray(const HalcorServerHealth& health);
    static bool fromByteArray(const QByteArray& bytes, HalcorServerHealth* health);
};

} // namespace client_server_protocol
