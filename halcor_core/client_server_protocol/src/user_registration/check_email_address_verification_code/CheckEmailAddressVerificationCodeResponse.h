/*
 * Declares the data response that tells by one flag whether the code is valid.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CheckEmailAddressVerificationCodeResponse : public Response {
    DATA_RESPONSE(CheckEmailAddressVerificationCodeResponse, (isVerificationCodeValid, Bool))
};

} // namespace client_server_protocol
