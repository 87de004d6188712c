/*
 * Keeps all unfinished downloads in memory, in a map that is read from the wrapped access object
 * as a whole when first needed.
 */
#pragma once

#include "AttachmentDownloadTask.h"
#include "AttachmentDownloadTaskDao.h"
#include "AttachmentTransferTaskMap.h"
#include "Lazy.h"

namespace storage_cache_impl {

class AttachmentDownloadTaskCache : public AttachmentDownloadTaskDao {
public:
    explicit AttachmentDownloadTaskCache(AttachmentDownloadTaskDao* dao) : m_dao(dao) {}

    void insertOrReplaceAttachmentDownloadTask(const AttachmentDownloadTask& task) override;
    void deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) override;
    AttachmentDownloadTask findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) override;
    QList<AttachmentDownloadTask> selectAllAttachmentDownloadTasks() override;

    // Drops only the copies in memory; the next use reads the tasks again.
    void clear() { m_tasks.clear(); }
    QString toString() const;

private:
    using TaskMap = AttachmentTransferTaskMap<AttachmentDownloadTask>;

    AttachmentDownloadTaskDao* m_dao;
    // The function holds this object's address, so the object must stay where it was made.
    Lazy<TaskMap> m_tasks{[this] { return TaskMap(m_dao->selectAllAttachmentDownloadTasks()); }};
};

} // namespace storage_cache_impl
