/*
 * Declares a request that carries nothing beyond its request id.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ClearStorageCacheRequest : public Request {
    REQUEST(ClearStorageCacheRequest)
};

} // namespace client_server_protocol
