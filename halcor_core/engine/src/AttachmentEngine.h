/*
 * Pure virtual interface for the records of attachments, reached through
 * Engine::attachmentEngine(). An attachment belongs to a text message and also carries the id of a
 * room, so queries can start from either. Changes are non-const and queries const. Checksums and
 * last-modified maps describe a room's attachments without handing out the records themselves.
 */
#pragma once

#include "FlatSet.h"

#include <QObject>

// Declarations are enough here, as these types are merely returned or passed by reference; a
// caller has to include their headers.
class Attachment;
class AttachmentSet;
class AttachmentState;
class EntityIdRange;
class EntityIdToLastModifiedMap;
class EntityPageList;

// The records of attached files; the files themselves are kept elsewhere.
class AttachmentEngine : public QObject {
public:
    using QObject::QObject;

    // Makes the record from these parts and returns it, whereas the overload below takes a
    // finished record with its id.
    virtual Attachment createAttachment(qint64 textMessageId, const QString& fileName, qint64 fileSize) = 0;
    virtual void createAttachment(const Attachment& attachment, bool isNewlyCreated) = 0;
    virtual void updateAttachment(const Attachment& attachment) = 0;
    virtual void updateAttachmentState(qint64 attachmentId, const AttachmentState& state) = 0;
    virtual void createOrUpdateAttachments(const AttachmentSet& attachments) = 0;
    // The database refuses to delete an attachment that an upload or download task still refers
    // to, so those tasks have to go first.
    virtual void deleteAttachmentByAttachmentId(qint64 attachmentId) = 0;
    virtual void deleteAttachmentsByRoomIdAndAttachmentIdRange(qint64 roomId, const EntityIdRange& range) = 0;
    virtual void moveAttachmentToAnotherTextMessage(qint64 attachmentId, qint64 textMessageId) = 0;

    virtual Attachment findAttachmentByAttachmentId(qint64 attachmentId) const = 0;
    virtual AttachmentSet attachmentsByTextMessageId(qint64 textMessageId) const = 0;
    virtual AttachmentSet attachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) const = 0;
    virtual FlatSet<qint64> attachmentIdsByState(const AttachmentState& state) const = 0;
    virtual EntityPageList paginateAttachmentsByRoomId(qint64 roomId, int pageSize) const = 0;
    // Compare only checksums that were taken with the same page size.
    virtual QByteArray attachmentsSummaryChecksum(qint64 roomId, int pageSize) const = 0;
    virtual EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId) const = 0;
    virtual EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId,
                                                                    const EntityIdRange& range) const = 0;
    virtual qint64 attachmentCount() const = 0;
};
