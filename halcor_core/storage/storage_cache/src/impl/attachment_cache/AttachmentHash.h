/*
 * Holds attachments by id in a cache of limited size, and for a message just the ids of its
 * attachments. So an attachment is looked up in one place, whichever way it was asked for.
 */
#pragma once

#include "AttachmentDao.h"
#include "AttachmentSet.h"
#include "ExpiringCache.h"
#include "LazyHash.h"

namespace storage_cache_impl {

// The attachments that were used last, and which ones belong to a text message.
class AttachmentHash {
public:
    explicit AttachmentHash(AttachmentDao* dao);

    Attachment findAttachmentByAttachmentId(qint64 attachmentId) { return m_hash.get(attachmentId); }
    AttachmentSet selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds);
    AttachmentSet selectAttachmentsByTextMessageId(qint64 textMessageId);

    void removeAttachment(const Attachment& attachment);
    void clear();

    QString toString() const;

private:
    FlatSet<qint64> readAttachments(qint64 textMessageId);

    // Not owned; must outlive this object.
    AttachmentDao* m_dao;
    ExpiringCache<Attachment> m_hash;
    LazyHash<qint64, FlatSet<qint64>> m_textMessageIdToAttachmentIdsMap;
};

} // namespace storage_cache_impl
