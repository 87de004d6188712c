/*
 * Pure virtual interface for the stored upload tasks, which are found and deleted by the id of the
 * attachment they belong to.
 */
#pragma once

#include "FlatSet.h"

#include <QObject>

class AttachmentUploadTask;

// Files that wait to be uploaded as the content of an attachment.
class AttachmentUploadTaskEngine : public QObject {
public:
    using QObject::QObject;

    virtual void createAttachmentUploadTask(const AttachmentUploadTask& attachmentUploadTask) = 0;
    virtual void updateAttachmentUploadTask(const AttachmentUploadTask& attachmentUploadTask) = 0;
    // Has to happen before the attachment is deleted: the database refuses that as long as a task
    // refers to it.
    virtual void deleteAttachmentUploadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual void deleteAttachmentUploadTasksByAttachmentIds(const FlatSet<qint64>& attachmentIds) = 0;

    virtual AttachmentUploadTask findAttachmentUploadTaskByAttachmentId(qint64 attachmentId) const = 0;
    virtual QList<AttachmentUploadTask> attachmentUploadTasks() const = 0;
};
