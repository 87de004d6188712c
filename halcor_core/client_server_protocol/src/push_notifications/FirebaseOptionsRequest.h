/*
 * Asks for the Firebase options and needs no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class FirebaseOptionsRequest : public Request {
    REQUEST(FirebaseOptionsRequest)
};

} // namespace client_server_protocol
