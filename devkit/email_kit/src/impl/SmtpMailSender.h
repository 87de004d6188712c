#pragma once

#include "EmailMessage.h"
#include "SmtpLine.h"

#include <QObject>

namespace email_kit_impl {

class SmtpSocket;

// Hands one mail to the server, recipient by recipient. One refused recipient fails the whole mail.
class SmtpMailSender : public QObject {
    Q_OBJECT

public:
    SmtpMailSender(SmtpSocket* socket, const EmailMessage& message, QObject* parent);

Q_SIGNALS:
    // The receiver deletes this object.
    void finished(bool isSent);

private:
    enum class Step { MailFrom, Recipient, Data, Content };

    void onLineReceived(const SmtpLine& line);
    void sendNextRecipient();
    void send(const QByteArray& command, Step nextStep);

    SmtpSocket* const m_socket;
    const EmailMessage m_message;
    Step m_step = Step::MailFrom;
    qsizetype m_nextRecipient = 0;
};

} // namespace email_kit_impl
