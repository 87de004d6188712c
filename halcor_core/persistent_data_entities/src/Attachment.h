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

    bool isNull() const { return m_data->isNull; }
    qint64 attachmentId() const { return m_data->attachmentId; }
    qint64 textMessageId() const { return m_data->textMessageId; }
    qint64 roomId() const { return m_data->roomId; }
    const AttachmentState& attachmentState() const { return m_data->attachmentState; }
    const QString& fileName() const { return m_data->fileName; }
    qint64 fileSize() const { return m_data->fileSize; }
    // As the sending client gave it.
    const QByteArray& fileChecksum() const { return m_data->fileChecksum; }
    const AttachmentProperties& properties() const { return m_data->properties; }
    qint64 createdUtcMillis() const { return m_data->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_data->lastModifiedUtcMillis; }

    void setTextMessageId(qint64 textMessageId) { m_data->textMessageId = textMessageId; }
    void setAttachmentState(const AttachmentState& state) { m_data->attachmentState = state; }
    void setFileName(const QString& fileName) { m_data->fileName = fileName; }
    void setFileChecksum(const QByteArray& fileChecksum) { m_data->fileChecksum = fileChecksum; }
    void setProperties(const AttachmentProperties& properties) { m_data->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { m_data->lastModifiedUtcMillis = utcMillis; }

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

    QSharedDataPointer<Data> m_data;
};

Q_DECLARE_TYPEINFO(Attachment, Q_RELOCATABLE_TYPE);
