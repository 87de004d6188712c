/*
 * Reports the RAM use in bytes before and after clearing the cache.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ClearStorageCacheResponse : public Response {
    DATA_RESPONSE(ClearStorageCacheResponse, (ramUseInBytesBefore, Int64), (ramUseInBytesAfter, Int64))
};

} // namespace client_server_protocol
