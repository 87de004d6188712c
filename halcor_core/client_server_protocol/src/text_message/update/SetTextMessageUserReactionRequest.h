/*
 * Declares the request that sets a user's reaction to a text message as Unicode text, and its
 * response. The request has a describe of its own.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetTextMessageUserReactionRequest : public Request {
    REQUEST(SetTextMessageUserReactionRequest, (textMessageId, Initially<Int64, -1>),
            (reactionUnicodeText, String))
    static constexpr bool HidesNullMark = true;
    void describe(ToStringHelper& text) const;
};

class SetTextMessageUserReactionResponse : public Response {
    RESPONSE(SetTextMessageUserReactionResponse)
};

} // namespace client_server_protocol
