/*
 * Holds the unfinished uploads in a map that is filled on first use and can be dropped at any
 * time, since the database has the same tasks.
 */
#pragma once

#include "AttachmentTransferTaskMap.h"
#include "AttachmentUploadTask.h"
#include "AttachmentUploadTaskDao.h"
#include "Lazy.h"

namespace storage_cache_impl {

class AttachmentUploadTaskCache : public AttachmentUploadTaskDao {
public:
    explicit AttachmentUploadTaskCache(AttachmentUploadTaskDao* dao) : m_dao(dao) {}

    void insertOrReplaceAttachmentUploadTask(const AttachmentUploadTask& task) override;
    void deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) override;
    AttachmentUploadTask findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) override;
    QList<AttachmentUploadTask> selectAllAttachmentUploadTasks() override;

    void clear() { m_tasks.clear(); }
    QString toString() const;

private:
    using TaskMap = AttachmentTransferTaskMap<AttachmentUploadTask>;

    // Not deleted here, and needed for as long as the cache is in use: each write and each reload
    // goes through it.
    AttachmentUploadTaskDao* m_dao;
    Lazy<TaskMap> m_tasks{[this] { return TaskMap(m_dao->selectAllAttachmentUploadTasks()); }};
};

} // namespace storage_cache_impl
