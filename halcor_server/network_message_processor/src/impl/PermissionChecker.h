#pragma once

#include "Permission.h"

class Requester;

namespace client_server_protocol {
class NetworkMessage;
}

namespace network_message_processor_impl {

class PermissionChecker {
public:
    // Whether the requester may have this message served.
    static Permission checkPermission(const client_server_protocol::NetworkMessage& message,
                                      const Requester& requester);
};

} // namespace network_message_processor_impl
