/*
 * Deletes completed download tasks whose file is missing, differs in size from the attachment
 * record, or has no such record any more. A timer starts this every hour, and callers can start it
 * through the interface too.
 */
#include "AttachmentTaskEngineImpl.h"

#include "EngineError.h"

#include <QFileInfo>
#include <QTimer>

using namespace std::chrono_literals;

namespace engine_impl {

AttachmentDownloadTaskEngineImpl::AttachmentDownloadTaskEngineImpl(Storage* storage, EngineImpl* engine)
    : AttachmentTaskEngineImpl(storage, engine) {
    auto* timer = new QTimer(this);
    timer->callOnTimeout(this, &AttachmentDownloadTaskEngineImpl::deleteDanglingAttachmentDownloadTasks);
    timer->start(1h);
}

void AttachmentDownloadTaskEngineImpl::deleteDanglingAttachmentDownloadTasks() {
    // The loop runs over a list of its own, so deleting from the storage does not disturb it.
    for (const AttachmentDownloadTask& task : allTasks()) {
        if (isDangling(task))
            deleteTask(task.attachmentId());
    }
}

bool AttachmentDownloadTaskEngineImpl::isDangling(const AttachmentDownloadTask& task) const {
    // In other states the file may be partial or absent, which the checks below would take for
    // dangling.
    if (task.state() != AttachmentDownloadTaskState::Completed)
        return false;
    const QFileInfo file(task.filePathName());
    if (!file.isFile())
        return true;
    const Attachment attachment =
        m_storage->attachmentDao()->findAttachmentByAttachmentId(task.attachmentId());
    if (attachment.isNull()) {
        qCritical() << EngineError::msgAttachmentNotFoundByAttachmentId(task.attachmentId());
        return true;
    }
    // With 1000 bytes on record and 800 on disk, the task goes.
    return file.size() != attachment.fileSize();
}

} // namespace engine_impl
