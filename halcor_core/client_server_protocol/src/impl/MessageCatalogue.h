#pragma once

#include "core/NetworkMessage.h"

namespace client_server_protocol {

// Null for a number without a class.
const MessageOperations* messageOperations(NetworkMessageType type);
// Of the response that refuses a request of this type; null when it has none of its own.
const MessageOperations* refusalOperations(NetworkMessageType requestType);

} // namespace client_server_protocol
