/*
 * Answers a page request with the messages, their attachments and the comment count by message id,
 * next to the room and parent they belong to.
 */
#pragma once

#include "AttachmentSet.h"
#include "TextMessageSet.h"
#include "core/Message.h"

#include <QMap>

namespace client_server_protocol {

class AttachmentSerializer;
// Defined in TextMessageSyncMessages.cpp, so it is incomplete elsewhere.
class CommentCountSerializer;
class TextMessageSerializer;

class TextMessagesInRoomResponse : public Response {
    DATA_RESPONSE(TextMessagesInRoomResponse, (roomId, Int64), (parentMessageId, Int64),
                  (textMessages, ShownBySize<Encoded<TextMessageSet, TextMessageSerializer>>),
                  (attachments, ShownBySize<Encoded<AttachmentSet, AttachmentSerializer>>),
                  (commentCountByMessageId, ShownBySize<Encoded<QMap<qint64, int>, CommentCountSerializer>>))
};

} // namespace client_server_protocol
