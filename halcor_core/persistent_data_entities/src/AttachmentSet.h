#pragma once

#include "Attachment.h"
#include "EntitySet.h"

class AttachmentSet : public EntitySet<Attachment, &Attachment::attachmentId> {
public:
    using EntitySet::EntitySet;

    using EntitySet::insert;
    void insert(const AttachmentSet& attachments) {
        for (const Attachment& attachment : attachments)
            insert(attachment);
    }

    FlatSet<qint64> attachmentIds() const { return keys(); }
};
