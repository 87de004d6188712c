/*
 * Finds the attachments of a message in two steps: first their ids, then the attachments with
 * these ids. Reading the ids from m_dao brings the attachments along, so they go into m_hash at
 * once. The list of ids can outlast the attachments in m_hash, which are then read again by id.
 */
#include "AttachmentHash.h"

#include "ToStringHelper.h"

namespace storage_cache_impl {

namespace {

// How many attachments m_hash is set up to keep. The lists of ids aren't bound by it.
constexpr qsizetype keptAttachments = 1024;

} // namespace

AttachmentHash::AttachmentHash(AttachmentDao* dao)
    : m_dao(dao),
      m_hash(keptAttachments, [dao](qint64 id) { return dao->findAttachmentByAttachmentId(id); }),
      m_textMessageIdToAttachmentIdsMap(
          [this](qint64 textMessageId) { return readAttachments(textMessageId); }) {}

AttachmentSet AttachmentHash::selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) {
    return m_hash.select<AttachmentSet>(attachmentIds, [this](const FlatSet<qint64>& ids) {
        return m_dao->selectAttachmentsByAttachmentIds(ids);
    });
}

AttachmentSet AttachmentHash::selectAttachmentsByTextMessageId(qint64 textMessageId) {
    return selectAttachmentsByAttachmentIds(m_textMessageIdToAttachmentIdsMap.get(textMessageId));
}

// Called when the list for this message isn't known yet. A message without attachments gives an
// empty list, which is remembered like any other.
FlatSet<qint64> AttachmentHash::readAttachments(qint64 textMessageId) {
    const AttachmentSet attachments = m_dao->selectAttachmentsByTextMessageId(textMessageId);
    for (const Attachment& attachment : attachments)
        m_hash.insert(attachment.attachmentId(), attachment);
    return attachments.attachmentIds();
}

void AttachmentHash::removeAttachment(const Attachment& attachment) {
    m_hash.remove(attachment.attachmentId());
    // The list goes with the attachment, since it may name one too many or one too few. After a
    // move to another message, this must be called for both the old and the new attachment.
    m_textMessageIdToAttachmentIdsMap.remove(attachment.textMessageId());
}

void AttachmentHash::clear() {
    m_hash.clear();
    m_textMessageIdToAttachmentIdsMap.clear();
}

QString AttachmentHash::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_hash.size()", m_hash.size())
        .append("m_textMessageIdToAttachmentIdsMap.size()", m_textMessageIdToAttachmentIdsMap.size())
        .toString();
}

} // namespace storage_cache_impl
