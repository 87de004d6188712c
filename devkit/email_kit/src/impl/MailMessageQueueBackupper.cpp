#include "MailMessageQueueBackupper.h"

#include "ArgReader.h"

#include <QDebug>
#include <QFile>

using namespace Qt::StringLiterals;

namespace email_kit_impl {

namespace {

void append(ArgList* args, const EmailAddress& address) {
    args->appendString(address.address);
    args->appendString(address.name);
}

template <class Item, class ToArgs>
void appendAll(ArgList* args, const QList<Item>& items, ToArgs toArgs) {
    ArgList list;
    for (const Item& item : items)
        list.appendArgList(toArgs(item));
    args->appendArgList(list);
}

ArgList toArgs(const EmailAddress& address) {
    ArgList args;
    append(&args, address);
    return args;
}

ArgList toArgs(const EmailAttachment& attachment) {
    ArgList args;
    args.appendString(attachment.contentType);
    args.appendString(attachment.fileName);
    args.appendByteArray(attachment.data);
    return args;
}

ArgList toArgs(const EmailMessage& message) {
    ArgList args;
    append(&args, message.from);
    appendAll(&args, message.recipients, [](const EmailAddress& recipient) { return toArgs(recipient); });
    args.appendString(message.subject);
    args.appendString(message.body);
    args.appendInt8(message.contentType);
    appendAll(&args, message.attachments,
              [](const EmailAttachment& attachment) { return toArgs(attachment); });
    return args;
}

bool read(const ArgList& args, EmailAddress* address) {
    return args.getString(0, &address->address) && args.getString(1, &address->name);
}

bool read(const ArgList& args, EmailAttachment* attachment) {
    return args.getString(0, &attachment->contentType) && args.getString(1, &attachment->fileName) &&
           args.getByteArray(2, &attachment->data);
}

template <class Item>
bool readAll(const ArgList& args, QList<Item>* items);

bool read(const ArgList& args, EmailMessage* message) {
    ArgList recipients, attachments;
    qint8 contentType = 0;
    const bool isRead = read(args, &message->from) && args.getArgList(2, &recipients) &&
                        readAll(recipients, &message->recipients) && args.getString(3, &message->subject) &&
                        args.getString(4, &message->body) && args.getInt8(5, &contentType) &&
                        args.getArgList(6, &attachments) && readAll(attachments, &message->attachments);
    message->contentType = EmailMessage::ContentType(contentType);
    return isRead;
}

template <class Item>
bool readAll(const ArgList& args, QList<Item>* items) {
    for (qint64 i = 0; i < args.size(); ++i) {
        ArgList item;
        if (!args.getArgList(i, &item) || !read(item, &items->emplaceBack()))
            return false;
    }
    return true;
}

QString backupPath(const QString& identifier) {
    return identifier + ".mail.backup"_L1;
}

} // namespace

void MailMessageQueueBackupper::backup(const QString& identifier, const QList<EmailMessage>& messages) {
    if (identifier.isEmpty() || messages.isEmpty())
        return;
    QFile file(backupPath(identifier));
    if (file.exists() && !file.remove()) {
        qCritical() << "Failed to remove SMTP backup:" << file.fileName();
        return;
    }
    ArgList args;
    for (const EmailMessage& message : messages)
        args.appendArgList(toArgs(message));
    if (!file.open(QIODevice::WriteOnly | QIODevice::NewOnly) ||
        file.write(args.data()) != args.data().size() || !file.flush()) {
        qCritical() << "Failed to create SMTP backup file:" << file.fileName();
        return;
    }
    qInfo().noquote() << "Backupping" << messages.size() << "messages for session:" << identifier;
}

QList<EmailMessage> MailMessageQueueBackupper::restore(const QString& identifier) {
    QFile file(backupPath(identifier));
    if (identifier.isEmpty() || !file.exists())
        return {};
    if (!file.open(QIODevice::ReadOnly)) {
        qCritical() << "Failed to open SMTP backup file:" << file.fileName();
        return {};
    }
    ArgList args;
    QList<EmailMessage> messages;
    if (!ArgList::fromByteArray(file.readAll(), &args) || !readAll(args, &messages)) {
        qCritical() << "Failed to parse serialized SMTP backup:" << file.fileName(); // its texts are private
        return {};
    }
    // Otherwise the next client would send them again.
    if (!file.remove()) {
        qCritical() << "Failed to remove SMTP backup:" << file.fileName();
        return {};
    }
    qInfo().noquote() << "Restored" << messages.size() << "messages from previous session:" << identifier;
    return messages;
}

} // namespace email_kit_impl
