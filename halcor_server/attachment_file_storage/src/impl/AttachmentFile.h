#pragma once

#include "attachment/upload/AppendAttachmentChunkError.h"

#include <QFile>

namespace attachment_file_storage_impl {

// The file of one attachment, which stays open from one chunk to the next. Failures are logged here.
class AttachmentFile {
public:
    explicit AttachmentFile(const QString& filePath) : m_file(filePath) {}

    // A chunk may start before the end, and cuts the file there: it was sent again.
    AppendAttachmentChunkError writeAttachmentChunk(qint64 chunkOffset, QByteArrayView chunkData,
                                                    qint64 attachmentFileSizeReportedByClient);
    // Gives less than asked for at the end of the file, and never more than a message carries.
    bool readAttachmentChunk(qint64 chunkOffset, qint64 chunkLength, QByteArray* chunkData);

private:
    bool openForWriting();
    bool openForReading();
    bool seek(qint64 chunkOffset);

    QFile m_file;
};

} // namespace attachment_file_storage_impl
