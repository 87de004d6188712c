#pragma once

#include "EmailMessage.h"

namespace email_kit_impl {

// Keeps mails that a client could not send any more until the next client with its identifier comes. Without
// an identifier nothing is kept.
class MailMessageQueueBackupper {
public:
    static void backup(const QString& identifier, const QList<EmailMessage>& messages);
    // The file is gone afterwards, unless it can't be read.
    static QList<EmailMessage> restore(const QString& identifier);
};

} // namespace email_kit_impl
