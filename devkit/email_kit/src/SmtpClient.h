#pragma once

#include "EmailMessage.h"
#include "SmtpClientConfig.h"
#include "SmtpClientError.h"

#include <QObject>

namespace email_kit_impl {
class SmtpMailSender;
class SmtpSocket;
} // namespace email_kit_impl

// Sends e-mails through one server, one after the other. It connects at once and stays connected; after a
// loss of the connection it goes on by itself, after a refusal by the server every waiting mail has failed,
// and a new client is needed. Mails that still wait when a client with an identifier goes are kept in a file
// of that name, for the next client with it.
class SmtpClient : public QObject {
    Q_OBJECT

public:
    SmtpClient(const SmtpClientConfig& config, const QString& identifier, QObject* parent);
    ~SmtpClient() override;

    // The tag comes back with the outcome: at once for a mail that no server could be given.
    void send(const EmailMessage& message, const QString& mailTag);

Q_SIGNALS:
    // Once for every mail; the receiver may delete the client.
    void mailMessageSendingFinished(const QString& mailTag, const SmtpClientError& error);

private:
    struct QueueEntry {
        EmailMessage message;
        QString mailTag;
    };

    void handlePendingMailMessageQueue();
    void onSocketStateChanged();
    void onSenderFinished(const SmtpClientError& error);

    const QString m_identifier;
    QList<QueueEntry> m_queue; // the mail being sent stays at its front
    email_kit_impl::SmtpSocket* const m_socket;
    email_kit_impl::SmtpMailSender* m_sender = nullptr;
};
