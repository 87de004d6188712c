#include "Engine.h"
#include "RequestHandlerFactory.h"
#include "TextMessageEngine.h"
#include "TextMessageProperties.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"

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

} // namespace

HandlerTable textMessageHandlers() {
    return handlerTable<CreateTextMessageRequestHandler, DeleteTextMessageRequestHandler>();
}

} // namespace network_message_processor_impl
