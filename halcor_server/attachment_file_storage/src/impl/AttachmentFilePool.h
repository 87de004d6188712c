#pragma once

#include "AttachmentFile.h"
#include "GreenTimer.h"

#include <QObject>

#include <optional>
#include <unordered_map>

namespace attachment_file_storage_impl {

// Everything that touches the disk. It lives on a thread of its own, which does one thing after the other.
class AttachmentFilePool : public QObject {
public:
    explicit AttachmentFilePool(const QString& attachmentsDirPath)
        : m_attachmentsDirPath(attachmentsDirPath) {}

    AppendAttachmentChunkError writeAttachmentChunk(qint64 attachmentId, qint64 chunkOffset,
                                                    QByteArrayView chunkData,
                                                    qint64 attachmentFileSizeReportedByClient);
    bool readAttachmentChunk(qint64 attachmentId, qint64 chunkOffset, qint64 chunkLength,
                             QByteArray* chunkData);

    // Nothing when there is no file.
    std::optional<qint64> fileSize(qint64 attachmentId) const;
    bool setAttachment(qint64 attachmentId, const QByteArray& data);
    bool setAttachment(qint64 attachmentId, const QString& sourceFilePath);
    // Along with its thumbnail.
    bool deleteAttachmentFile(qint64 attachmentId);

    bool setThumbnail(qint64 attachmentId, const QByteArray& data);
    std::optional<QByteArray> thumbnail(qint64 attachmentId) const;

private:
    struct OpenFile {
        explicit OpenFile(const QString& filePath) : file(filePath) {}

        AttachmentFile file;
        GreenTimer idleTimer;
        quint64 lastUse = 0;
    };

    // Keeps the file open for a while: the next chunk usually follows soon.
    AttachmentFile* getOrCreateAttachmentFile(qint64 attachmentId);
    void closeUnusedForLongest();
    QString filePath(qint64 attachmentId) const;
    QString thumbnailPath(qint64 attachmentId) const;
    // Files leave the last of the disk to messages, and to what makes room again.
    bool hasRoom();
    bool writeFile(const QString& path, const QByteArray& data);

    const QString m_attachmentsDirPath;
    std::unordered_map<qint64, OpenFile> m_openFiles;
    quint64 m_useCount = 0;
    bool m_isFullDiskReported = false;
};

} // namespace attachment_file_storage_impl
