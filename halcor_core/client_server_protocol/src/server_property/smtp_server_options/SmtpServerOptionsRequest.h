/*
 * Asks for the SMTP server options, with no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SmtpServerOptionsRequest : public Request {
    REQUEST(SmtpServerOptionsRequest)
};

} // namespace client_server_protocol
