/*
 * Asks for a test e-mail to the one address that it carries.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SendTestEmailRequest : public Request {
    REQUEST(SendTestEmailRequest, (recipientEmailAddress, String))
    static constexpr bool HidesNullMark = true;
};

} // namespace client_server_protocol
