#include "Attachment.h"

#include "SharedNull.h"
#include "ToStringHelper.h"

Attachment::Attachment() : d(sharedNull<Data>()) {}

Attachment::Attachment(qint64 attachmentId, qint64 textMessageId, qint64 roomId,
                       const AttachmentState& attachmentState, const QString& fileName, qint64 fileSize,
                       const QByteArray& fileChecksum, const AttachmentProperties& properties,
                       qint64 createdUtcMillis, qint64 lastModifiedUtcMillis)
    : d(new Data{{},
                 false,
                 attachmentId,
                 textMessageId,
                 roomId,
                 attachmentState,
                 fileName,
                 fileSize,
                 fileChecksum,
                 properties,
                 createdUtcMillis,
                 lastModifiedUtcMillis}) {}

bool Attachment::isEqualByDatabaseKeys(const Attachment& left, const Attachment& right) {
    return left.attachmentId() == right.attachmentId() && left.textMessageId() == right.textMessageId() &&
           left.roomId() == right.roomId();
}

QString Attachment::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_attachmentId", attachmentId())
        .append("m_textMessageId", textMessageId())
        .append("m_roomId", roomId())
        .append("m_attachmentState.name()", attachmentState())
        .append("m_fileName", fileName())
        .append("m_fileSize", fileSize())
        .append("QString(m_fileChecksum.toHex())", fileChecksum())
        .append("m_properties", properties())
        .append("m_createdUtcMillis", createdUtcMillis())
        .append("m_lastModifiedUtcMillis", lastModifiedUtcMillis())
        .toString();
}
