#include "AttachmentEngine.h"
#include "DiscussionChart.h"
#include "Engine.h"
#include "RequestHandlerFactory.h"
#include "TextMessageEngine.h"
#include "TextMessageProperties.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"
#include "text_message/pagination/TextMessagesInRoomRequest.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class CreateTextMessageRequestHandler : public Handler<CreateTextMessageRequest, CreateTextMessageResponse> {
    Response handle() override {
        TextMessageProperties properties = TextMessageProperties::fromByteArray(m_request.properties());
        // Nobody has seen the message yet: reactions would be forged in other people's names.
        properties.setTextMessageUserReactions(TextMessageUserReactions());
        return answer(engine()->textMessageEngine()->createTextMessage(
            userId(), m_request.roomId(), m_request.parentTextMessageId(), m_request.textMessageType(),
            m_request.textMarkupType(), m_request.text(), properties));
    }
};

class DeleteTextMessageRequestHandler : public Handler<DeleteTextMessageRequest, DeleteTextMessageResponse> {
    Response handle() override {
        engine()->textMessageEngine()->deleteTextMessageByTextMessageId(m_request.textMessageId());
        return answer();
    }
};

class TextMessagesInRoomRequestHandler
    : public Handler<TextMessagesInRoomRequest, TextMessagesInRoomResponse> {
    Response handle() override {
        const auto fetch = m_request.direction() == MessageFetchDirection::Next
                               ? &TextMessageEngine::nextTextMessagesInRoom
                               : &TextMessageEngine::previousTextMessagesInRoom;
        const TextMessageSet textMessages = (engine()->textMessageEngine()->*fetch)(
            m_request.roomId(), m_request.parentTextMessageId(), m_request.boundaryTextMessageId(),
            m_request.maxTextMessagesLimit());
        return answer(m_request.roomId(), m_request.parentTextMessageId(), textMessages,
                      fetchAttachments(textMessages), fetchCommentCounts(textMessages));
    }

    AttachmentSet fetchAttachments(const TextMessageSet& textMessages) const {
        QList<Attachment> attachments;
        for (const TextMessage& textMessage : textMessages)
            attachments +=
                engine()->attachmentEngine()->attachmentsByTextMessageId(textMessage.textMessageId()).list();
        return AttachmentSet(attachments);
    }

    QMap<qint64, int> fetchCommentCounts(const TextMessageSet& textMessages) const {
        const DiscussionChart chart =
            engine()->textMessageEngine()->discussionChartByRoomId(m_request.roomId());
        QMap<qint64, int> commentCounts;
        for (const TextMessage& textMessage : textMessages) {
            const qint64 textMessageId = textMessage.textMessageId();
            commentCounts.insert(textMessageId, int(chart.childrenTextMessageIds(textMessageId).size()));
        }
        return commentCounts;
    }
};

} // namespace

HandlerTable textMessageHandlers() {
    return handlerTable<CreateTextMessageRequestHandler, DeleteTextMessageRequestHandler,
                        TextMessagesInRoomRequestHandler>();
}

} // namespace network_message_processor_impl
