/*
 * Picks the message that a new attachment goes to: an id of -1 stands for the user's last message
 * in the requested room, any other id is looked up directly. The room id is read only for -1.
 */
#include "CreateAttachmentTarget.h"

#include "Engine.h"
#include "TextMessageEngine.h"

namespace network_message_processor_impl {

TextMessage createAttachmentTarget(const client_server_protocol::CreateAttachmentRequest& request,
                                   qint64 userId, const Engine* engine) {
    const TextMessageEngine* textMessageEngine = engine->textMessageEngine();
    return request.textMessageId() == -1
               ? textMessageEngine->lastTextMessageByUserIdAndRoomId(userId, request.roomId())
               : textMessageEngine->findTextMessageByTextMessageId(request.textMessageId());
}

} // namespace network_message_processor_impl
