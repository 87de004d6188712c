/*
 * Sends new SMTP server options, flagged as holding secrets. The reply has no fields, so it does
 * not return the stored options.
 */
#pragma once

#include "core/Message.h"

#include "SmtpServerOptions.h"

namespace client_server_protocol {

class SetSmtpServerOptionsRequest : public Request {
    REQUEST(SetSmtpServerOptionsRequest, (smtpServerOptions, SelfEncoded<SmtpServerOptions>))
    static constexpr bool CarriesSecrets = true;
    static constexpr bool HidesNullMark = true;
};

class SetSmtpServerOptionsResponse : public Response {
    RESPONSE(SetSmtpServerOptionsResponse)
};

} // namespace client_server_protocol
