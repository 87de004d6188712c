/*
 * Passes changes on to the database and repeats them in the map, so that finding and listing
 * uploads needs no query once the map is loaded.
 */
#include "AttachmentUploadTaskCache.h"

#include "CacheText.h"

namespace storage_cache_impl {

void AttachmentUploadTaskCache::insertOrReplaceAttachmentUploadTask(const AttachmentUploadTask& task) {
    // Must come first: when it throws, the map does not take in a task that was not stored.
    m_dao->insertOrReplaceAttachmentUploadTask(task);
    m_tasks->insertTask(task);
}

void AttachmentUploadTaskCache::deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) {
    m_dao->deleteAttachmentUploadTaskByAttachmentId(attachmentId);
    m_tasks->remove(attachmentId);
}

AttachmentUploadTask AttachmentUploadTaskCache::findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) {
    return m_tasks->value(attachmentId);
}

QList<AttachmentUploadTask> AttachmentUploadTaskCache::selectAllAttachmentUploadTasks() {
    // In ascending order of attachment ids, as the map sorts them.
    return m_tasks->values();
}

QString AttachmentUploadTaskCache::toString() const {
    return cacheText(Q_FUNC_INFO, m_tasks.loaded() ? m_tasks.loaded()->size() : 0);
}

} // namespace storage_cache_impl
