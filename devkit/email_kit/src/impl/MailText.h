#pragma once

#include "EmailMessage.h"

#include <QDateTime>

namespace email_kit_impl {

// What follows DATA.
class MailText {
public:
    // Without the line that ends it.
    static QByteArray create(const EmailMessage& message);

    static QString toEncodedWord(const QString& text);
    static QString toDate(const QDateTime& dateTime);
};

} // namespace email_kit_impl
