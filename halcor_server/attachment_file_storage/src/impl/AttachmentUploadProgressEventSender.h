#pragma once

#include <QHash>

class Attachment;
class HalcorServer;

namespace attachment_file_storage_impl {

// Tells the attachment's room how much of a file has arrived: about twice a second, and at the end.
class AttachmentUploadProgressEventSender {
public:
    explicit AttachmentUploadProgressEventSender(HalcorServer* server) : m_server(server) {}

    void onAttachmentChunkAppended(const Attachment& attachment, qint64 numberOfUploadedBytes);

private:
    bool isEventDue(qint64 attachmentId);

    HalcorServer* const m_server;
    QHash<qint64, qint64> m_eventUtcMillis; // of the latest events, by attachment
};

} // namespace attachment_file_storage_impl
