#include "SmtpMailSender.h"

#include "MailText.h"
#include "SmtpSocket.h"

using namespace Qt::StringLiterals;

namespace email_kit_impl {

SmtpMailSender::SmtpMailSender(SmtpSocket* socket, const EmailMessage& message, QObject* parent)
    : QObject(parent), m_socket(socket), m_message(message) {
    connect(socket, &SmtpSocket::lineReceived, this, &SmtpMailSender::onLineReceived);
    send("MAIL FROM: <" + message.from.address.toLatin1() + ">\r\n", Step::MailFrom);
}

void SmtpMailSender::onLineReceived(const SmtpLine& line) {
    if (!line.isLast)
        return;
    if (line.code != (m_step == Step::Data ? 354 : 250)) {
        static constexpr const char* steps[] = {"MAIL FROM command", "RECEIPT TO command", "DATA command",
                                                "CONTENT sending"};
        qInfo().noquote() << "SMTP Server" << steps[int(m_step)] << "failed, code:" << line.code;
        Q_EMIT finished(false);
        return;
    }

    switch (m_step) {
    case Step::MailFrom:
    case Step::Recipient:
        return m_nextRecipient < m_message.recipients.size() ? sendNextRecipient()
                                                             : send("DATA\r\n", Step::Data);
    case Step::Data:
        return send(MailText::create(m_message) + ".\r\n", Step::Content);
    case Step::Content:
        Q_EMIT finished(true);
    }
}

void SmtpMailSender::sendNextRecipient() {
    const EmailAddress& recipient = m_message.recipients[m_nextRecipient++];
    send("RCPT TO: <" + recipient.address.toLatin1() + ">\r\n", Step::Recipient);
}

void SmtpMailSender::send(const QByteArray& command, Step nextStep) {
    m_step = nextStep;
    m_socket->write(command);
}

} // namespace email_kit_impl
