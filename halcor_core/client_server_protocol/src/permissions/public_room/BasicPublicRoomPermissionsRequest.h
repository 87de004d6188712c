/*
 * Asks for the basic public room permissions and needs no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class BasicPublicRoomPermissionsRequest : public Request {
    REQUEST(BasicPublicRoomPermissionsRequest)
};

} // namespace client_server_protocol
