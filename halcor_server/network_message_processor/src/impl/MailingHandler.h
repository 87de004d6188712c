#pragma once

#include "HalcorServer.h"
#include "Handler.h"
#include "SmtpClient.h"
#include "SmtpServerOptions.h"

#include <QTimer>

namespace network_message_processor_impl {

// Sends one mail through the organisation's mail server, and answers when that has taken or refused it, or
// has kept silent for too long.
template <class RequestType, class ResponseType>
class MailingHandler : public AsynchronousHandler<RequestType, ResponseType> {
protected:
    void sendMail(const SmtpServerOptions& options, const EmailMessage& message) {
        auto* client = new SmtpClient({.host = options.smtpServerHost(),
                                       .port = options.smtpServerPort(),
                                       .userName = options.userName(),
                                       .password = options.password()},
                                      QString(), this);
        QObject::connect(client, &SmtpClient::mailMessageSendingFinished, this,
                         this->guarded([this](const QString&, const SmtpClientError& error) {
                             this->finalize(answerTo(error));
                         }));
        client->send(message, QString());
    }

private:
    void start() final {
        QObject::connect(&m_timer, &QTimer::timeout, this,
                         this->guarded([this] { this->finalize(answerToTimeout()); }));
        m_timer.start(this->server()->config().mailServerTimeout);
        startMailing();
    }
    virtual void startMailing() = 0;
    virtual ResponseType answerTo(const SmtpClientError& error) const = 0;
    virtual ResponseType answerToTimeout() const = 0;

    QTimer m_timer;
};

} // namespace network_message_processor_impl
