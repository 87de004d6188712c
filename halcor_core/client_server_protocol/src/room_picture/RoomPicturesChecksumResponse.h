/*
 * Answers RoomPicturesChecksumRequest with one checksum, sent as a byte array.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RoomPicturesChecksumResponse : public Response {
    DATA_RESPONSE(RoomPicturesChecksumResponse, (roomPicturesChecksum, ByteArray))
};

} // namespace client_server_protocol
