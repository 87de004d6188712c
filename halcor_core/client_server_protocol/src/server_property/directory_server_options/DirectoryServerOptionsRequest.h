/*
 * Asks for the directory server options and has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class DirectoryServerOptionsRequest : public Request {
    REQUEST(DirectoryServerOptionsRequest)
};

} // namespace client_server_protocol
