/*
 * Answers with one SmtpServerOptions value in its own encoding, flagged as holding secrets.
 */
#pragma once

#include "core/Message.h"

#include "SmtpServerOptions.h"

namespace client_server_protocol {

class SmtpServerOptionsResponse : public Response {
    RESPONSE(SmtpServerOptionsResponse, (smtpServerOptions, SelfEncoded<SmtpServerOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
