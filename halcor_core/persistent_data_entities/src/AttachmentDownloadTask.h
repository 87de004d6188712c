#pragma once

#include "AttachmentDownloadTaskState.h"
#include "AttachmentTransferTask.h"

class AttachmentDownloadTask : public AttachmentTransferTask<AttachmentDownloadTaskState> {
public:
    using AttachmentTransferTask::AttachmentTransferTask;

    QString toString() const { return describe(Q_FUNC_INFO); }
};
