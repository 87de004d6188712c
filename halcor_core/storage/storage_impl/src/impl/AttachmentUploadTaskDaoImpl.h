/*
 * SQLite-backed access to upload tasks, with at most one task per attachment id, so that storing a
 * task again overwrites the earlier one.
 */
#pragma once

#include "AttachmentUploadTaskDao.h"

namespace storage_impl {

class DaoImplNeeds;

class AttachmentUploadTaskDaoImpl : public AttachmentUploadTaskDao {
public:
    explicit AttachmentUploadTaskDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceAttachmentUploadTask(const AttachmentUploadTask& task) override;
    void deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) override;
    AttachmentUploadTask findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) override;
    QList<AttachmentUploadTask> selectAllAttachmentUploadTasks() override;

private:
    // Borrowed, not owned: it must stay valid for as long as this object is used.
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
