/*
 * Declares the data response that reports the outcome of the sending as an enum, with NoError for
 * success, plus an error string.
 */
#pragma once

#include "SendEmailAddressVerificationCodeError.h"
#include "core/Message.h"

namespace client_server_protocol {

class SendEmailAddressVerificationCodeResponse : public Response {
    DATA_RESPONSE(SendEmailAddressVerificationCodeResponse,
                  (sendEmailAddressVerificationCodeError, Enum<SendEmailAddressVerificationCodeError>),
                  (errorString, String))
};

} // namespace client_server_protocol
