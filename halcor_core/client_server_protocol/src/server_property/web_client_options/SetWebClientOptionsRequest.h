/*
 * Sends new web client options and gets a reply without fields.
 */
#pragma once

#include "core/Message.h"

#include "WebClientOptions.h"

namespace client_server_protocol {

class SetWebClientOptionsRequest : public Request {
    REQUEST(SetWebClientOptionsRequest, (webClientOptions, SelfEncoded<WebClientOptions>))
    static constexpr bool HidesNullMark = true;
    // Replaces the generated log text, so a new field must be added there too.
    void describe(ToStringHelper& text) const;
};

class SetWebClientOptionsResponse : public Response {
    RESPONSE(SetWebClientOptionsResponse)
};

} // namespace client_server_protocol
