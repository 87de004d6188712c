/*
 * Event with one whole text message, packed by TextMessageSerializer and followed by an unused
 * last element.
 */
#pragma once

#include "TextMessage.h"
#include "core/Message.h"

namespace client_server_protocol {

class TextMessageSerializer;

class TextMessageCreatedEvent : public NetworkMessage {
    EVENT(TextMessageCreatedEvent, (textMessage, ThenUnusedEnd<Encoded<TextMessage, TextMessageSerializer>>))
};

} // namespace client_server_protocol
