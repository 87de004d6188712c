#include "SmtpClient.h"

#include "MailMessageQueueBackupper.h"
#include "SmtpMailSender.h"
#include "SmtpSocket.h"

#include <QPointer>

using namespace email_kit_impl;

namespace {

// Anything else in an address would be further commands to the server.
bool isSafe(const EmailAddress& address) {
    return std::none_of(address.address.begin(), address.address.end(), [](QChar character) {
        return character.category() == QChar::Other_Control || character == u'<' || character == u'>';
    });
}

bool canBeSent(const EmailMessage& message) {
    return isSafe(message.from) && !message.recipients.isEmpty() &&
           std::all_of(message.recipients.begin(), message.recipients.end(), isSafe);
}

} // namespace

SmtpClient::SmtpClient(const SmtpClientConfig& config, const QString& identifier, QObject* parent)
    : QObject(parent), m_identifier(identifier), m_socket(new SmtpSocket(config, this)) {
    for (const EmailMessage& message : MailMessageQueueBackupper::restore(identifier))
        m_queue.append({message, QString()});
    connect(m_socket, &SmtpSocket::stateChanged, this, &SmtpClient::onSocketStateChanged);
}

SmtpClient::~SmtpClient() {
    // The mail under way may have arrived.
    QList<EmailMessage> waiting;
    for (qsizetype i = m_sender ? 1 : 0; i < m_queue.size(); ++i)
        waiting.append(m_queue[i].message);
    MailMessageQueueBackupper::backup(m_identifier, waiting);
}

void SmtpClient::send(const EmailMessage& message, const QString& mailTag) {
    if (!canBeSent(message)) {
        Q_EMIT mailMessageSendingFinished(mailTag, SmtpClientError::SmtpServerError);
        return;
    }
    m_queue.append({message, mailTag});
    handlePendingMailMessageQueue();
}

void SmtpClient::handlePendingMailMessageQueue() {
    if (m_socket->state() != SmtpSocket::Ready || m_sender || m_queue.isEmpty())
        return;
    const EmailMessage& message = m_queue.constFirst().message;
    if (!canBeSent(message)) // from the file
        return onSenderFinished(SmtpClientError::SmtpServerError);
    m_sender = new SmtpMailSender(m_socket, message, this);
    connect(m_sender, &SmtpMailSender::finished, this, [this](bool isSent) {
        onSenderFinished(isSent ? SmtpClientError::NoError : SmtpClientError::SmtpServerError);
    });
}

void SmtpClient::onSenderFinished(const SmtpClientError& error) {
    delete std::exchange(m_sender, nullptr);
    const QString mailTag = m_queue.takeFirst().mailTag;
    const QPointer<SmtpClient> self(this);
    Q_EMIT mailMessageSendingFinished(mailTag, error);
    if (self)
        handlePendingMailMessageQueue();
}

void SmtpClient::onSocketStateChanged() {
    if (m_socket->state() == SmtpSocket::Ready)
        return handlePendingMailMessageQueue();

    delete std::exchange(m_sender, nullptr); // its mail is sent again
    const SmtpSocketError error = m_socket->lastError();
    if (error.isRecoverable())
        return;
    const QPointer<SmtpClient> self(this);
    for (const QueueEntry& entry : std::exchange(m_queue, {})) {
        Q_EMIT mailMessageSendingFinished(entry.mailTag, error.toSmtpClientError());
        if (!self)
            return;
    }
}
