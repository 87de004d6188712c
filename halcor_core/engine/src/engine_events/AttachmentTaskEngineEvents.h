/*
 * Defines the events that tell of upload and download tasks for attachments being created, updated
 * or deleted. A creation carries the task with its attachment, an update the new and the old task,
 * and a deletion the task that was removed. All of them are detailed events, so every field used
 * here must have a print().
 */
#pragma once

#include "AttachmentDownloadTask.h"
#include "AttachmentEngineEvents.h"
#include "AttachmentUploadTask.h"

struct AttachmentUploadTaskField {
    using Type = AttachmentUploadTask;
    Type attachmentUploadTask;
    void print(ToStringHelper* text) const { text->append("m_attachmentUploadTask", attachmentUploadTask); }
};

/* A struct of its own, because an event inherits from its fields and C++ does not allow the same
   direct base twice. The new and the old task have the same type, so swapping them in the
   constructor call still compiles: the new one goes first. */
struct OldAttachmentUploadTaskField {
    using Type = AttachmentUploadTask;
    Type oldAttachmentUploadTask;
    void print(ToStringHelper* text) const {
        text->append("m_oldAttachmentUploadTask", oldAttachmentUploadTask);
    }
};

/* Holds the whole task and not just its id, so a receiver can read its details without looking it
   up. */
struct DeletedAttachmentUploadTaskField {
    using Type = AttachmentUploadTask;
    Type deletedAttachmentUploadTask;
    void print(ToStringHelper* text) const {
        text->append("m_deletedAttachmentUploadTask", deletedAttachmentUploadTask);
    }
};

struct AttachmentDownloadTaskField {
    using Type = AttachmentDownloadTask;
    Type attachmentDownloadTask;
    void print(ToStringHelper* text) const {
        text->append("m_attachmentDownloadTask", attachmentDownloadTask);
    }
};

struct OldAttachmentDownloadTaskField {
    using Type = AttachmentDownloadTask;
    Type oldAttachmentDownloadTask;
    void print(ToStringHelper* text) const {
        text->append("m_oldAttachmentDownloadTask", oldAttachmentDownloadTask);
    }
};

/* Mirrors the upload side: the distinct member name tells a receiver that this task is no longer a
   current one. */
struct DeletedAttachmentDownloadTaskField {
    using Type = AttachmentDownloadTask;
    Type deletedAttachmentDownloadTask;
    void print(ToStringHelper* text) const {
        text->append("m_deletedAttachmentDownloadTask", deletedAttachmentDownloadTask);
    }
};

using AttachmentUploadTaskCreatedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentUploadTaskCreatedEngineEvent, AttachmentUploadTaskField,
                        AttachmentField>;

using AttachmentUploadTaskUpdatedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentUploadTaskUpdatedEngineEvent, AttachmentUploadTaskField,
                        OldAttachmentUploadTaskField>;

using AttachmentUploadTaskDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentUploadTaskDeletedEngineEvent,
                        DeletedAttachmentUploadTaskField>;

using AttachmentDownloadTaskCreatedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentDownloadTaskCreatedEngineEvent,
                        AttachmentDownloadTaskField, AttachmentField>;

using AttachmentDownloadTaskUpdatedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentDownloadTaskUpdatedEngineEvent,
                        AttachmentDownloadTaskField, OldAttachmentDownloadTaskField>;

using AttachmentDownloadTaskDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::AttachmentDownloadTaskDeletedEngineEvent,
                        DeletedAttachmentDownloadTaskField>;
