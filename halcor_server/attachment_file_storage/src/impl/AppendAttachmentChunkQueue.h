#pragma once

#include "AttachmentFileStorage.h"
#include "AttachmentUploadProgressEventSender.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"

#include <QPointer>

#include <queue>
#include <unordered_map>

namespace attachment_file_storage_impl {

// Brings uploads forward: the chunks of one attachment follow each other, those of others don't wait for
// them. The last one starts the verification.
class AppendAttachmentChunkQueue : public QObject {
public:
    using Request = client_server_protocol::AppendAttachmentChunkRequest;
    using Then = AttachmentFileStorage::Then<AppendAttachmentChunkError>;

    AppendAttachmentChunkQueue(HalcorServer* server, AttachmentFileThread* fileThread,
                               AttachmentFileStorage* storage);

    void append(const Request& request, QObject* receiver, const Then& then);

private:
    struct Chunk {
        Request request;
        QPointer<QObject> receiver;
        Then then;
    };

    void startFirst(qint64 attachmentId);
    void finishFirst(qint64 attachmentId, AppendAttachmentChunkError error);
    void removeFirst(qint64 attachmentId);
    AppendAttachmentChunkError onChunkWritten(const Request& request);

    HalcorServer* const m_server;
    AttachmentFileThread* const m_fileThread;
    AttachmentFileStorage* const m_storage;
    AttachmentUploadProgressEventSender m_progressEventSender;
    std::unordered_map<qint64, std::queue<Chunk>> m_chunks; // by attachment; the first is being written
    qint64 m_chunkDataSize = 0;
};

} // namespace attachment_file_storage_impl
