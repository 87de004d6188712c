/*
 * Declares the request to send a verification code to an email address, for a user name.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SendEmailAddressVerificationCodeRequest : public Request {
    REQUEST(SendEmailAddressVerificationCodeRequest, (userName, String), (emailAddress, String))
};

} // namespace client_server_protocol
