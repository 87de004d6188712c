/*
 * Writes each change to the database first and then to the map in memory, which alone answers the
 * reads. If the database throws, the map is left as it was.
 */
#include "AttachmentDownloadTaskCache.h"

#include "CacheText.h"

namespace storage_cache_impl {

void AttachmentDownloadTaskCache::insertOrReplaceAttachmentDownloadTask(const AttachmentDownloadTask& task) {
    m_dao->insertOrReplaceAttachmentDownloadTask(task);
    m_tasks->insertTask(task);
}

void AttachmentDownloadTaskCache::deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) {
    m_dao->deleteAttachmentDownloadTaskByAttachmentId(attachmentId);
    m_tasks->remove(attachmentId);
}

AttachmentDownloadTask
AttachmentDownloadTaskCache::findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) {
    // Gives a default-constructed task when the attachment has none.
    return m_tasks->value(attachmentId);
}

QList<AttachmentDownloadTask> AttachmentDownloadTaskCache::selectAllAttachmentDownloadTasks() {
    return m_tasks->values();
}

QString AttachmentDownloadTaskCache::toString() const {
    // Looks only at what is already loaded: a debug text must not cause a database read.
    return cacheText(Q_FUNC_INFO, m_tasks.loaded() ? m_tasks.loaded()->size() : 0);
}

} // namespace storage_cache_impl
