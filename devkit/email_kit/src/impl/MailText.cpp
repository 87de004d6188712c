#include "MailText.h"

#include <QLocale>
#include <QUuid>

using namespace Qt::StringLiterals;

namespace email_kit_impl {

namespace {

constexpr qsizetype Base64LineSize = 76;

QString toHeader(const EmailAddress& address) {
    return u"%1 <%2>"_s.arg(MailText::toEncodedWord(address.name), address.address);
}

QString toBase64Lines(const QByteArray& data) {
    const QByteArray base64 = data.toBase64();
    QString lines;
    for (qsizetype start = 0; start < base64.size(); start += Base64LineSize)
        lines += QLatin1StringView(base64.sliced(start, std::min(Base64LineSize, base64.size() - start))) +
                 "\r\n"_L1;
    return lines;
}

QString toPart(const EmailAttachment& attachment, const QString& boundary) {
    const QString contentType =
        attachment.contentType.isEmpty() ? u"application/octet-stream"_s : attachment.contentType;
    return u"--%1\r\nContent-Disposition: attachment; filename=\"%2\"\r\nContent-Type: %3\r\n"
           "Content-Transfer-Encoding: base64\r\n\r\n"_s.arg(
               boundary, MailText::toEncodedWord(attachment.fileName), contentType) +
           toBase64Lines(attachment.data);
}

// A line of one period would end the mail.
void doubleFirstPeriods(QString* text) {
    if (text->startsWith(u'.'))
        text->prepend(u'.');
    text->replace("\n."_L1, "\n.."_L1);
}

} // namespace

QByteArray MailText::create(const EmailMessage& message) {
    QStringList recipients;
    for (const EmailAddress& recipient : message.recipients)
        recipients.append(toHeader(recipient));
    QString text = u"From: %1\r\nTo: %2\r\nDate: %3\r\nSubject: %4\r\nMIME-Version: 1.0\r\n"_s.arg(
        toHeader(message.from), recipients.join(u", "_s), toDate(QDateTime::currentDateTime()),
        toEncodedWord(message.subject));

    const QString boundary = QUuid::createUuid().toString(QUuid::Id128);
    if (!message.attachments.isEmpty())
        text += u"Content-Type: multipart/mixed; boundary=%1\r\nContent-Transfer-Encoding: 8bit\r\n\r\n"
                "--%1\r\nContent-Disposition: inline\r\n"_s.arg(boundary);
    text += u"Content-Type: %1; charset=UTF-8\r\nContent-Transfer-Encoding: 8bit\r\n\r\n%2\r\n"_s.arg(
        message.contentType == EmailMessage::Html ? u"text/html"_s : u"text/plain"_s, message.body);
    for (const EmailAttachment& attachment : message.attachments) {
        if (!attachment.isNull())
            text += toPart(attachment, boundary);
    }
    if (!message.attachments.isEmpty())
        text += "--"_L1 + boundary + "--\r\n"_L1;
    doubleFirstPeriods(&text);
    return text.toUtf8();
}

QString MailText::toEncodedWord(const QString& text) {
    return "=?UTF-8?B?"_L1 + QLatin1StringView(text.toUtf8().toBase64()) + "?="_L1;
}

QString MailText::toDate(const QDateTime& dateTime) {
    const int offset = dateTime.offsetFromUtc();
    const int minutes = std::abs(offset) / 60;
    return QLocale::c().toString(dateTime, u"ddd, d MMM yyyy hh:mm:ss "_s) + QChar(offset < 0 ? u'-' : u'+') +
           u"%1%2"_s.arg(minutes / 60 % 24, 2, 10, QChar(u'0')).arg(minutes % 60, 2, 10, QChar(u'0'));
}

} // namespace email_kit_impl
