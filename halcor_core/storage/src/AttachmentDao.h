/*
 * Abstract access to the attachments' records, found or deleted by attachment, message, room or
 * user. The id-to-last-modified maps and the summary checksum describe a room's attachments
 * without handing out the records themselves.
 */
#pragma once

#include "FlatSet.h"

// Only declared here, which is enough for signatures that return them by value; whoever calls such
// a method must include the header of the type.
class Attachment;
class AttachmentSet;
class AttachmentState;
class EntityIdRange;
class EntityIdToLastModifiedMap;

// The attachments' records; their files are kept elsewhere.
class AttachmentDao {
public:
    virtual ~AttachmentDao() = default;

    virtual qint64 nextAttachmentId() = 0;
    // Insert and update are separate, unlike the insertOrReplace of the transfer tasks, so the
    // caller has to know whether the record exists.
    virtual void insertAttachment(const Attachment& attachment) = 0;
    virtual void updateAttachment(const Attachment& attachment) = 0;
    virtual void deleteAttachmentByAttachmentId(qint64 attachmentId) = 0;
    virtual void deleteAttachmentsByRoomId(qint64 roomId) = 0;

    virtual Attachment findAttachmentByAttachmentId(qint64 attachmentId) = 0;
    virtual AttachmentSet selectAttachmentsByTextMessageId(qint64 textMessageId) = 0;
    virtual AttachmentSet selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) = 0;

    virtual EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId) = 0;
    virtual EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId,
                                                                    const EntityIdRange& range) = 0;
    virtual FlatSet<qint64> attachmentIdsByState(const AttachmentState& state) = 0;
    // Of all messages the user wrote.
    virtual FlatSet<qint64> attachmentIdsByUserId(qint64 userId) = 0;

    virtual void deleteAttachmentsByTextMessageId(qint64 textMessageId) = 0;
    virtual void deleteAttachmentsByUserId(qint64 userId) = 0;

    // Over the checksums of the room's attachments, cut into pages of this size.
    virtual QByteArray attachmentSummaryChecksum(qint64 roomId, int pageSize) = 0;
    virtual qint64 attachmentCount() = 0;
};
