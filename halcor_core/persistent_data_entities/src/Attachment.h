#pragma once

#include "AttachmentProperties.h"
#include "AttachmentState.h"

#include <QSharedDataPointer>

// A file attached to a text message, without the file's bytes.
class Attachment {
public:
    Attachment();
    Attachment(qint64 attachmentId, qint64 textMessageId, qint64 roomId,
               const AttachmentState& attachmentState, const QString& fileName, qint64 fileSize,
               const QByteArray& fileChecksum, const AttachmentProperties& properties,
               qint64 createdUtcMillis, qint64 lastModifiedUtcMillis);

    bool isNull() const { return d->isNull; }
    qint64 attachmentId() const { return d->attachmentId; }
    qint64 textMessageId() const { return d->textMessageId; }
    qint64 roomId() const { return d->roomId; }
    const AttachmentState& attachmentState() const { return d->attachmentState; }
    const QString& fileName() const { return d->fileName; }
    qint64 fileSize() const { return d->fileSize; }
    // As the sending client gave it.
    const QByteArray& fileChecksum() const { return d->fileChecksum; }
    const AttachmentProperties& properties() const { return d->properties; }
    qint64 createdUtcMillis() const { return d->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return d->lastModifiedUtcMillis; }

    void setTextMessageId(qint64 textMessageId) { d->textMessageId = textMessageId; }
    void setAttachmentState(const AttachmentState& state) { d->attachmentState = state; }
    void setFileName(const QString& fileName) { d->fileName = fileName; }
    void setFileChecksum(const QByteArray& fileChecksum) { d->fileChecksum = fileChecksum; }
    void setProperties(const AttachmentProperties& properties) { d->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { d->lastModifiedUtcMillis = utcMillis; }

    static bool isEqualByDatabaseKeys(const Attachment& left, const Attachment& right);

    QString toString() const;

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 attachmentId = 0;
        qint64 textMessageId = 0;
        qint64 roomId = 0;
        AttachmentState attachmentState = AttachmentState::UploadFromClientToServerInProgress;
        QString fileName;
        qint64 fileSize = 0;
        QByteArray fileChecksum;
        AttachmentProperties properties;
        qint64 createdUtcMillis = 0;
        qint64 lastModifiedUtcMillis = 0;
    };

    QSharedDataPointer<Data> d;
};

Q_DECLARE_TYPEINFO(Attachment, Q_RELOCATABLE_TYPE);
