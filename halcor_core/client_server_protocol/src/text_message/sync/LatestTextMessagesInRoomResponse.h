/*
 * Answers with a room's latest text messages and their attachments.
 */
#pragma once

#include "AttachmentSet.h"
#include "TextMessageSet.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;
class TextMessageSerializer;

class LatestTextMessagesInRoomResponse : public Response {
    // An unused element lies between messages and attachments; without it the attachments would
    // move up one place.
    DATA_RESPONSE(LatestTextMessagesInRoomResponse, (roomId, Int64),
                  (textMessages,
                   ShownBySize<ThenUnusedElement<Encoded<TextMessageSet, TextMessageSerializer>>>),
                  (attachments, ShownBySize<Encoded<AttachmentSet, AttachmentSerializer>>))
};

} // namespace client_server_protocol
