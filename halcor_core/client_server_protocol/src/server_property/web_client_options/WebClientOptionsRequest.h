/*
 * Asks for the web client options, with no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class WebClientOptionsRequest : public Request {
    REQUEST(WebClientOptionsRequest)
};

} // namespace client_server_protocol
