/*
 * Answers with text messages and attachments and no room id. Its fromArgs is written by hand to
 * keep a refused payload from being logged twice.
 */
#pragma once

#include "AttachmentSet.h"
#include "TextMessageSet.h"
#include "core/Message.h"

namespace client_server_protocol {

class AttachmentSerializer;
class TextMessageSerializer;

class TextMessageBundleResponse : public Response {
    DATA_RESPONSE(TextMessageBundleResponse,
                  (textMessages, ShownBySize<Encoded<TextMessageSet, TextMessageSerializer>>),
                  (attachments, ShownBySize<Encoded<AttachmentSet, AttachmentSerializer>>))
};

} // namespace client_server_protocol
