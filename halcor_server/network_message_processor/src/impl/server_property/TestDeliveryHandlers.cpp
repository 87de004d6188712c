#include "EmailAddressInputValidator.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "MailingHandler.h"
#include "PushNotificationSender.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "server_property/server_push_notification_options/TestPushNotificationRequest.h"
#include "server_property/smtp_server_options/SendTestEmailRequest.h"
#include "server_property/smtp_server_options/SendTestEmailResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Let administrators see whether what they have set works.
namespace network_message_processor_impl {

namespace {

class TestPushNotificationRequestHandler
    : public Handler<TestPushNotificationRequest, TestPushNotificationResponse> {
    Response handle() override {
        const UserSessionPool* pool = server()->userSessionPool();
        const QList<UserSession*> userSessions = m_request.target() == Request::SenderOnly
                                                     ? pool->userSessionsByUserId(userId())
                                                     : pool->allUserSessions();
        for (const UserSession* userSession : userSessions)
            server()->pushNotificationSender()->sendTestPushNotification(userSession->pushDeliveryContext());
        return answer();
    }
};

class SendTestEmailRequestHandler : public MailingHandler<SendTestEmailRequest, SendTestEmailResponse> {
    void startMailing() override {
        const SmtpServerOptions options = engine()->serverPropertyEngine()->smtpServerOptions();
        const QString& recipient = m_request.recipientEmailAddress();
        if (!options.isValidForEmailing())
            return finalize(answer(u"Invalid SMTP options"_s));
        if (!EmailAddressInputValidator(nullptr).validate(recipient).isValid())
            return finalize(answer(u"Invalid SMTP Recipient Email address"_s));
        sendMail(
            options,
            {.from = {options.senderEmail(), options.senderDisplayName()},
             .recipients = {{recipient, recipient}},
             .subject = u"Test Email from Halcor server"_s,
             .body =
                 u"If you receive this message, it means that SMTP for Halcor server settings are correct."_s});
    }

    Response answerTo(const SmtpClientError& error) const override { return answer(error.description()); }
    Response answerToTimeout() const override { return answerTo(SmtpClientError::ConnectionError); }
};

} // namespace

HandlerTable testDeliveryHandlers() {
    return handlerTable<TestPushNotificationRequestHandler, SendTestEmailRequestHandler>();
}

} // namespace network_message_processor_impl
