#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// An empty error text says that the e-mail was sent.
class SendTestEmailResponse : public Response {
    DATA_RESPONSE(SendTestEmailResponse, (errorText, String))
};

} // namespace client_server_protocol
