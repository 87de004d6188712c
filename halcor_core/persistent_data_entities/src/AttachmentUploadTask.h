#pragma once

#include "AttachmentTransferTask.h"
#include "AttachmentUploadTaskState.h"

class AttachmentUploadTask : public AttachmentTransferTask<AttachmentUploadTaskState> {
public:
    using AttachmentTransferTask::AttachmentTransferTask;

    QString toString() const { return describe(Q_FUNC_INFO); }
};
