/*
 * Defines the events for stored attachments, each built from small field structs that become its
 * base classes. Being brief events, they show only their name as debug text.
 */
#pragma once

#include "Attachment.h"
#include "EngineEventFields.h"

struct AttachmentIdField {
    using Type = qint64;
    Type attachmentId;
};

struct TextMessageIdField {
    using Type = qint64;
    Type textMessageId;
};

struct AttachmentField {
    using Type = Attachment;
    Type attachment;
    /* Used by the detailed task events, which print each of their fields. */
    void print(ToStringHelper* text) const { text->append("m_attachment", attachment); }
};

/* Without a print() this field fits brief events only. */
struct OldAttachmentField {
    using Type = Attachment;
    Type oldAttachment;
};

using AttachmentCreatedEngineEvent =
    BriefEngineEvent<EngineEventType::AttachmentCreatedEngineEvent, AttachmentField, IsNewlyCreatedField>;

using AttachmentUpdatedEngineEvent =
    BriefEngineEvent<EngineEventType::AttachmentUpdatedEngineEvent, AttachmentField, OldAttachmentField>;

using AttachmentDeletedEngineEvent =
    BriefEngineEvent<EngineEventType::AttachmentDeletedEngineEvent, AttachmentIdField, TextMessageIdField>;
