#pragma once

#include <QList>

class AttachmentDownloadTask;

// Downloads that are not finished; at most one for each attachment.
class AttachmentDownloadTaskDao {
public:
    virtual ~AttachmentDownloadTaskDao() = default;

    virtual void insertOrReplaceAttachmentDownloadTask(const AttachmentDownloadTask& task) = 0;
    virtual void deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual AttachmentDownloadTask findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual QList<AttachmentDownloadTask> selectAllAttachmentDownloadTasks() = 0;
};
