/*
 * Tells the room of an attachment how much of it has arrived, but not for every chunk. The time of
 * the last event is kept per attachment and holds back further ones for a while; the final chunk
 * is always reported and clears its entry.
 */
#include "AttachmentUploadProgressEventSender.h"

#include "Attachment.h"
#include "ConnectionSelector.h"
#include "attachment/upload/AttachmentUploadProgressEvent.h"

#include <QDateTime>

using client_server_protocol::AttachmentUploadProgressEvent;

namespace attachment_file_storage_impl {

namespace {

constexpr qint64 IntervalInMillis = 500;

} // namespace

void AttachmentUploadProgressEventSender::onAttachmentChunkAppended(const Attachment& attachment,
                                                                    qint64 numberOfUploadedBytes) {
    const bool isComplete = numberOfUploadedBytes == attachment.fileSize();
    if (isComplete)
        m_eventUtcMillis.remove(attachment.attachmentId());
    if (isComplete || isEventDue(attachment.attachmentId()))
        ConnectionSelector(m_server)
            .connectionsByRoomId(attachment.roomId())
            .sendToAll(AttachmentUploadProgressEvent(attachment.attachmentId(), numberOfUploadedBytes));
}

bool AttachmentUploadProgressEventSender::isEventDue(qint64 attachmentId) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    // After an event at 0 ms, a chunk at 300 is held back. One at 700 is held back as well but
    // removes the old entry, so the next chunk is reported.
    const bool isDue = !m_eventUtcMillis.contains(attachmentId);
    if (isDue)
        m_eventUtcMillis.insert(attachmentId, now);
    // Only now: an old event still holds back that of the chunk which finds it.
    m_eventUtcMillis.removeIf([now](const auto& entry) { return entry.value() + IntervalInMillis < now; });
    return isDue;
}

} // namespace attachment_file_storage_impl
