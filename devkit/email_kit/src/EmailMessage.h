#pragma once

#include <QList>
#include <QString>

struct EmailAddress {
    QString address = {};
    QString name = {};
};

struct EmailAttachment {
    QByteArray data = {};
    QString fileName = {};
    QString contentType = {}; // any bytes when empty

    // One without data or name is not sent.
    bool isNull() const { return data.isEmpty() || fileName.isEmpty(); }
};

struct EmailMessage {
    enum ContentType : qint8 { PlainText = 0, Html = 1 };

    EmailAddress from = {};
    QList<EmailAddress> recipients = {};
    QString subject = {};
    QString body = {};
    ContentType contentType = PlainText;
    QList<EmailAttachment> attachments = {};
};
