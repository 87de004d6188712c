#pragma once

#include "FlatSet.h"

#include <QObject>

class AttachmentDownloadTask;

// Attachments that wait to be downloaded into a local file.
class AttachmentDownloadTaskEngine : public QObject {
public:
    using QObject::QObject;

    virtual void createAttachmentDownloadTask(const AttachmentDownloadTask& attachmentDownloadTask) = 0;
    virtual void updateAttachmentDownloadTask(const AttachmentDownloadTask& attachmentDownloadTask) = 0;
    virtual void deleteAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) = 0;
    virtual void deleteAttachmentDownloadTasksByAttachmentIds(const FlatSet<qint64>& attachmentIds) = 0;

    virtual AttachmentDownloadTask findAttachmentDownloadTaskByAttachmentId(qint64 attachmentId) const = 0;
    virtual QList<AttachmentDownloadTask> attachmentDownloadTasks() const = 0;

    // Those that are completed but whose file is gone or no longer the attachment's.
    virtual void deleteDanglingAttachmentDownloadTasks() = 0;
};
