/*
 * Asks for the basic global permissions and needs no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class BasicGlobalPermissionsRequest : public Request {
    REQUEST(BasicGlobalPermissionsRequest)
};

} // namespace client_server_protocol
