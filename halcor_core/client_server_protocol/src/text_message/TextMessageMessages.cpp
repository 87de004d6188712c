/*
 * Generates the code for creating, updating and deleting text messages and for the events that
 * report those changes. The serializer header is needed here because TextMessageCreatedEvent.h
 * only declares that class.
 */
#include "TextMessageSerializer.h"
#include "create/CreateTextMessageRequest.h"
#include "create/CreateTextMessageResponse.h"
#include "create/TextMessageCreatedEvent.h"
#include "delete/DeleteTextMessageRequest.h"
#include "delete/TextMessageDeletedEvent.h"
#include "update/TextMessageChangedEvent.h"
#include "update/UpdateTextMessageRequest.h"
#include "update/UpdateTextMessageResponse.h"

namespace client_server_protocol {

DEFINE_MESSAGE(CreateTextMessageRequest)
DEFINE_MESSAGE(CreateTextMessageResponse)
DEFINE_MESSAGE(TextMessageCreatedEvent)
DEFINE_MESSAGE(UpdateTextMessageRequest)
DEFINE_MESSAGE(UpdateTextMessageResponse)
DEFINE_MESSAGE(TextMessageChangedEvent)
DEFINE_MESSAGE(DeleteTextMessageRequest)
DEFINE_MESSAGE(DeleteTextMessageResponse)
DEFINE_MESSAGE(TextMessageDeletedEvent)

void CreateTextMessageRequest::describe(ToStringHelper& text) const {
    // The text is logged in full, but the properties only by their length, as they are raw bytes.
    // Labels are plain strings and do not follow a renamed field.
    text.append("requestId()", requestId())
        .append("m_roomId", m_roomId)
        .append("m_parentTextMessageId", m_parentTextMessageId)
        .append("m_textMessageType.name()", m_textMessageType)
        .append("m_textMarkupType.name()", m_textMarkupType)
        .append("m_text", m_text)
        .append("m_properties.length()", m_properties.length());
}

} // namespace client_server_protocol
