#pragma once

#include <QList>

class AttachmentUploadTask;

// Uploads that are not finished; at most one for each attachment.
class AttachmentUploadTaskDao {
public:
    virtual ~AttachmentUploadTaskDao() = default;

    virtual void insertOrReplaceAttachmentUploadTask(const AttachmentUploadTask& task) = 0;
    virtual void deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual AttachmentUploadTask findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual QList<AttachmentUploadTask> selectAllAttachmentUploadTasks() = 0;
};
