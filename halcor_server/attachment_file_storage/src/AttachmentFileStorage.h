#pragma once

#include "attachment/upload/AppendAttachmentChunkError.h"

#include <QObject>

#include <functional>
#include <optional>

class HalcorServer;

namespace client_server_protocol {
class AppendAttachmentChunkRequest;
class AttachmentChunkRequest;
class AttachmentChunkResponse;
} // namespace client_server_protocol

namespace attachment_file_storage_impl {
class AppendAttachmentChunkQueue;
class AttachmentFileThread;
} // namespace attachment_file_storage_impl

// Keeps the bytes of attachments and of their thumbnails; the engine keeps their records. It also deletes
// the files of deleted attachments and verifies uploaded ones, from its making on.
//
// All work on files happens on a thread of its own, in the order of the calls. The outcome comes later, on
// the main thread, unless the receiver is gone by then.
class AttachmentFileStorage : public QObject {
    Q_OBJECT

public:
    template <class Outcome>
    using Then = std::function<void(const Outcome&)>;

    AttachmentFileStorage(HalcorServer* server, QObject* parent);
    ~AttachmentFileStorage() override;

    // There may be no such file.
    QString attachmentFilePathName(qint64 attachmentId) const;

    void appendAttachmentChunk(const client_server_protocol::AppendAttachmentChunkRequest& request,
                               QObject* receiver, const Then<AppendAttachmentChunkError>& then);
    // At the end of the file, and when much is asked for, it gives less. The response has its frame already.
    void attachmentChunk(const client_server_protocol::AttachmentChunkRequest& request,
                         bool isCompressionAllowed, QObject* receiver,
                         const Then<client_server_protocol::AttachmentChunkResponse>& then);
    // Nothing when there is no file.
    void fileSize(qint64 attachmentId, QObject* receiver, const Then<std::optional<qint64>>& then);

    void setAttachment(qint64 attachmentId, const QByteArray& data, QObject* receiver,
                       const Then<bool>& then);
    // Copies a file, and fails when the attachment has one.
    void setAttachment(qint64 attachmentId, const QString& sourceFilePath, QObject* receiver,
                       const Then<bool>& then);
    // Along with its thumbnail.
    void deleteAttachmentFile(qint64 attachmentId);

    void setAttachmentThumbnail(qint64 attachmentId, const QByteArray& data, QObject* receiver,
                                const Then<bool>& then);
    void attachmentThumbnail(qint64 attachmentId, QObject* receiver,
                             const Then<std::optional<QByteArray>>& then);

private:
    void startInterruptedVerifications();

    HalcorServer* const m_server;
    attachment_file_storage_impl::AttachmentFileThread* const m_fileThread;
    attachment_file_storage_impl::AppendAttachmentChunkQueue* const m_chunkQueue;
};
