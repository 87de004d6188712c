/*
 * Declares the request that checks a verification code for a user name and email address, marked
 * as carrying secrets.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CheckEmailAddressVerificationCodeRequest : public Request {
    REQUEST(CheckEmailAddressVerificationCodeRequest, (userName, String), (emailAddress, String),
            (verificationCode, String))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
