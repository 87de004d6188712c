/*
 * Puts three caches in front of another AttachmentDao and has the same interface. Single
 * attachments and those of a message come from m_attachmentHash, the last modified times and
 * checksums of a room from the other two. The private methods are the way to tell all three of a
 * change to an attachment.
 */
#pragma once

#include "AttachmentHash.h"
#include "SummaryChecksumCache.h"

namespace storage_cache_impl {

class AttachmentCache : public AttachmentDao {
public:
    explicit AttachmentCache(AttachmentDao* dao);

    qint64 nextAttachmentId() override;
    void insertAttachment(const Attachment& attachment) override;
    void updateAttachment(const Attachment& attachment) override;
    void deleteAttachmentByAttachmentId(qint64 attachmentId) override;
    void deleteAttachmentsByRoomId(qint64 roomId) override;

    Attachment findAttachmentByAttachmentId(qint64 attachmentId) override;
    AttachmentSet selectAttachmentsByTextMessageId(qint64 textMessageId) override;
    AttachmentSet selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) override;

    EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId) override;
    EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId,
                                                            const EntityIdRange& range) override;
    FlatSet<qint64> attachmentIdsByState(const AttachmentState& state) override;
    FlatSet<qint64> attachmentIdsByUserId(qint64 userId) override;

    void deleteAttachmentsByTextMessageId(qint64 textMessageId) override;
    void deleteAttachmentsByUserId(qint64 userId) override;

    QByteArray attachmentSummaryChecksum(qint64 roomId, int pageSize) override;
    qint64 attachmentCount() override;

    void clear();
    QString toString() const;

private:
    // These three only update the caches. They are called after m_dao has been written.
    void onAttachmentInserted(const Attachment& attachment);
    void onAttachmentDeleted(const Attachment& attachment);
    void onAttachmentsDeleted(const AttachmentSet& attachments);

    // Not owned. The caches read through it, too, so it must outlive them.
    AttachmentDao* m_dao;
    AttachmentHash m_attachmentHash;
    // Declared before the checksum cache, which keeps a pointer to it: members are destroyed in
    // reverse order, so the pointer stays valid to the end.
    IdToLastModifiedCache m_attachmentIdToLastModifiedCache;
    SummaryChecksumCache m_attachmentSummaryChecksumCache;
};

} // namespace storage_cache_impl
