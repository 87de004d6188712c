/*
 * Takes chunks in, has them written on the file thread and answers their senders, with one chunk
 * per attachment in work at a time. A chunk goes from append() through startFirst(), the write and
 * finishFirst() to removeFirst(), which starts the next one. It stays at the front of its queue
 * until then, so that the later steps find its request there. Only the write happens on the other
 * thread; the map and the byte counter are used without a lock on this object's own.
 */
#include "AppendAttachmentChunkQueue.h"

#include "Attachment.h"
#include "AttachmentChecksumCalculator.h"
#include "AttachmentEngine.h"
#include "AttachmentFileThread.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"

namespace attachment_file_storage_impl {

namespace {

constexpr qint64 MaxChunkDataSize = 128 * 1024 * 1024;

} // namespace

AppendAttachmentChunkQueue::AppendAttachmentChunkQueue(HalcorServer* server, AttachmentFileThread* fileThread,
                                                       AttachmentFileStorage* storage)
    : QObject(storage),
      m_server(server),
      m_fileThread(fileThread),
      m_storage(storage),
      m_progressEventSender(server) {}

void AppendAttachmentChunkQueue::append(const Request& request, QObject* receiver, const Then& then) {
    // The limit is for the chunks of all attachments together and looks only at what is waiting
    // already. With exactly 134217728 bytes waiting, one more chunk is still taken, whatever its
    // size.
    if (m_chunkDataSize > MaxChunkDataSize) {
        qCritical() << "Max summaryChunkDataSize exceeded;" << m_chunkDataSize;
        then(AppendAttachmentChunkError::UnknownError);
        return;
    }
    // Counted until removeFirst() takes the same size off again, so a chunk that fails must get
    // there, too.
    m_chunkDataSize += request.chunkData().size();
    std::queue<Chunk>& chunks = m_chunks[request.attachmentId()];
    chunks.push({request, receiver, then});
    // With more than one, a chunk of this attachment is in work already, and removeFirst() will
    // come to the new one.
    if (chunks.size() == 1)
        startFirst(request.attachmentId());
}

// What the chunks before it have done to the attachment counts, so its state is looked at only here: a chunk
// behind the last one would otherwise change a file that is already verified.
void AppendAttachmentChunkQueue::startFirst(qint64 attachmentId) {
    Attachment attachment;
    const auto find = [&] {
        attachment = m_server->engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
    };
    if (ExecutionMonitor::execute(find) != 0) // those behind it would wait for ever
        return finishFirst(attachmentId, AppendAttachmentChunkError::UnknownError);
    if (attachment.isNull())
        return finishFirst(attachmentId, AppendAttachmentChunkError::AttachmentNotFoundByAttachmentIdError);
    if (attachment.attachmentState() != AttachmentState::UploadFromClientToServerInProgress)
        return finishFirst(attachmentId, AppendAttachmentChunkError::WrongAttachmentStateError);

    // The closure has its own copy of the request, as it runs on the file thread while the map may
    // change here.
    const auto write = [request = m_chunks.at(attachmentId).front().request,
                        fileSize = attachment.fileSize()](AttachmentFilePool* files) {
        return files->writeAttachmentChunk(request.attachmentId(), request.chunkOffset(), request.chunkData(),
                                           fileSize);
    };
    m_fileThread->perform(write, this, [this, attachmentId](AppendAttachmentChunkError error) {
        finishFirst(attachmentId, error);
    });
}

// The removal is queued, so it runs after this method has returned: the chunk stays valid while
// its answer is given, and a long row of failing chunks doesn't nest one call in another. An
// append() from within the answer finds the queue occupied and starts nothing twice.
void AppendAttachmentChunkQueue::finishFirst(qint64 attachmentId, AppendAttachmentChunkError error) {
    // Whatever goes wrong below, the chunks behind it have their turn.
    QMetaObject::invokeMethod(
        this, [=, this] { removeFirst(attachmentId); }, Qt::QueuedConnection);

    const Chunk& chunk = m_chunks.at(attachmentId).front();
    if (error == AppendAttachmentChunkError::NoError &&
        ExecutionMonitor::execute([&] { error = onChunkWritten(chunk.request); }) != 0)
        error = AppendAttachmentChunkError::UnknownError;
    // A receiver that is gone misses the answer only; its chunk was written and counted all the
    // same.
    if (chunk.receiver)
        chunk.then(error);
}

void AppendAttachmentChunkQueue::removeFirst(qint64 attachmentId) {
    std::queue<Chunk>& chunks = m_chunks.at(attachmentId);
    // Before pop(), which destroys the request whose size is needed.
    m_chunkDataSize -= chunks.front().request.chunkData().size();
    chunks.pop();
    if (chunks.empty())
        m_chunks.erase(attachmentId);
    else
        startFirst(attachmentId);
}

AppendAttachmentChunkError AppendAttachmentChunkQueue::onChunkWritten(const Request& request) {
    const qint64 attachmentId = request.attachmentId();
    // Looked up again, because the attachment may have changed while the file thread was writing.
    const Attachment attachment =
        m_server->engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
    if (attachment.isNull()) {
        qDebug() << "The attachment was deleted during the upload process";
        return AppendAttachmentChunkError::AttachmentNotFoundByAttachmentIdError;
    }
    // The write has cut the file at the offset, so this is its length now: offset 1000 and 500
    // bytes make 1500, and with a file size of 1500 the verification starts.
    const qint64 uploadedSize = request.chunkOffset() + request.chunkData().size();
    m_progressEventSender.onAttachmentChunkAppended(attachment, uploadedSize);
    if (uploadedSize == attachment.fileSize())
        AttachmentChecksumCalculator::start(attachmentId, m_server, m_storage);
    return AppendAttachmentChunkError::NoError;
}

} // namespace attachment_file_storage_impl
