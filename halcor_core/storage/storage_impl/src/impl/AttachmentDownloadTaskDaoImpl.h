/*
 * SQLite-backed access to download tasks, keyed by attachment id, where callers see task objects
 * and the SQL stays in the implementation.
 */
#pragma once

#include "AttachmentDownloadTaskDao.h"

namespace storage_impl {

class DaoImplNeeds;

class AttachmentDownloadTaskDaoImpl : public AttachmentDownloadTaskDao {
public:
    explicit AttachmentDownloadTaskDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceAttachmentDownloadTask(const AttachmentDownloadTask& task) override;
    void deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) override;
    AttachmentDownloadTask findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) override;
    QList<AttachmentDownloadTask> selectAllAttachmentDownloadTasks() override;

private:
    // Not deleted here; it has to outlive this object, as every method goes through it.
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
