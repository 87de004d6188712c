/*
 * Asks for the checksum of the room pictures, without fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class RoomPicturesChecksumRequest : public Request {
    REQUEST(RoomPicturesChecksumRequest)
};

} // namespace client_server_protocol
