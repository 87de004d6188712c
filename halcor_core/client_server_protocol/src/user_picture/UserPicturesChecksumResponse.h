/*
 * Declares the data response with two checksums, of which the one over all user pictures is
 * optional.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserPicturesChecksumResponse : public Response {
    DATA_RESPONSE(UserPicturesChecksumResponse, (byMutualRoomsUserPicturesChecksum, ByteArray),
                  (allUserPicturesChecksum, Optional<ByteArray>))
};

} // namespace client_server_protocol
