/*
 * Event that brings a WebClientOptions value to its receiver and writes its log text through its
 * own describe.
 */
#pragma once

#include "core/Message.h"

#include "WebClientOptions.h"

namespace client_server_protocol {

class WebClientOptionsChangedEvent : public NetworkMessage {
    EVENT(WebClientOptionsChangedEvent, (webClientOptions, SelfEncoded<WebClientOptions>))
    static constexpr bool HidesNullMark = true;
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
