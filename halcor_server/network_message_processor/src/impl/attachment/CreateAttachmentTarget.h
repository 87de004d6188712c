#pragma once

#include "TextMessage.h"
#include "attachment/create/CreateAttachmentRequest.h"

class Engine;

namespace network_message_processor_impl {

// The text message that the user's new attachment will belong to; null when there is none.
TextMessage createAttachmentTarget(const client_server_protocol::CreateAttachmentRequest& request,
                                   qint64 userId, const Engine* engine);

} // namespace network_message_processor_impl
