/*
 * Asks for the basic private room permissions and needs no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class BasicPrivateRoomPermissionsRequest : public Request {
    REQUEST(BasicPrivateRoomPermissionsRequest)
};

} // namespace client_server_protocol
