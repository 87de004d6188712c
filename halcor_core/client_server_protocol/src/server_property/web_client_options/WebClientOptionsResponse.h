/*
 * Answers with one WebClientOptions value and has its own describe for the log text.
 */
#pragma once

#include "core/Message.h"

#include "WebClientOptions.h"

namespace client_server_protocol {

class WebClientOptionsResponse : public Response {
    RESPONSE(WebClientOptionsResponse, (webClientOptions, SelfEncoded<WebClientOptions>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
