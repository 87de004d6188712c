/*
 * Declares the attachment part of the engine: changes to attachment records and lookups over them,
 * behind the AttachmentEngine interface. The lookups are const and the changes are not, so whoever
 * holds a const reference can read but not alter. EngineImpl creates the object and hands it the
 * storage and itself through the inherited constructor.
 */
#pragma once

#include "AttachmentEngine.h"
#include "SubEngine.h"

namespace engine_impl {

class AttachmentEngineImpl : public SubEngine<AttachmentEngine> {
public:
    using SubEngine::SubEngine;

    // Takes the parts and returns the resulting attachment, whereas the overload below takes a
    // finished one, together with a flag that tells whether it is new.
    Attachment createAttachment(qint64 textMessageId, const QString& fileName, qint64 fileSize) override;
    void createAttachment(const Attachment& attachment, bool isNewlyCreated) override;
    void updateAttachment(const Attachment& attachment) override;
    void updateAttachmentState(qint64 attachmentId, const AttachmentState& state) override;
    void createOrUpdateAttachments(const AttachmentSet& attachments) override;
    void deleteAttachmentByAttachmentId(qint64 attachmentId) override;
    void deleteAttachmentsByRoomIdAndAttachmentIdRange(qint64 roomId, const EntityIdRange& range) override;
    void moveAttachmentToAnotherTextMessage(qint64 attachmentId, qint64 textMessageId) override;

    Attachment findAttachmentByAttachmentId(qint64 attachmentId) const override;
    AttachmentSet attachmentsByTextMessageId(qint64 textMessageId) const override;
    AttachmentSet attachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) const override;
    FlatSet<qint64> attachmentIdsByState(const AttachmentState& state) const override;
    EntityPageList paginateAttachmentsByRoomId(qint64 roomId, int pageSize) const override;
    QByteArray attachmentsSummaryChecksum(qint64 roomId, int pageSize) const override;
    // Takes the whole room; the overload below takes a range of ids as well.
    EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId) const override;
    EntityIdToLastModifiedMap attachmentIdToLastModifiedMap(qint64 roomId,
                                                            const EntityIdRange& range) const override;
    qint64 attachmentCount() const override;

private:
    // Null, and noted in the log, when there is none.
    Attachment findExpectedAttachment(qint64 attachmentId) const;
};

} // namespace engine_impl
