/*
 * Keeps attachments, their last modified times by room and the checksums of these in step with
 * m_dao. A write goes to m_dao first, and then the caches are told which attachment came or went,
 * or which room to forget. Deleting the attachments of a message or a user reads them beforehand,
 * because the caches need their rooms. Ids by state or by user, the count and new ids come
 * straight from m_dao.
 */
#include "AttachmentCache.h"

#include "ToStringHelper.h"

#include <QDebug>

namespace storage_cache_impl {

// The checksum cache gets a pointer to the cache of last modified times, so both work on the same
// times, and that cache must be declared before it.
AttachmentCache::AttachmentCache(AttachmentDao* dao)
    : m_dao(dao),
      m_attachmentHash(dao),
      m_attachmentIdToLastModifiedCache(
          [dao](qint64 roomId) { return dao->attachmentIdToLastModifiedMap(roomId); }),
      m_attachmentSummaryChecksumCache(&m_attachmentIdToLastModifiedCache) {}

qint64 AttachmentCache::nextAttachmentId() {
    return m_dao->nextAttachmentId();
}

void AttachmentCache::insertAttachment(const Attachment& attachment) {
    m_dao->insertAttachment(attachment);
    onAttachmentInserted(attachment);
}

void AttachmentCache::updateAttachment(const Attachment& attachment) {
    // The stored attachment is needed as well as the new one, since its room or message may
    // differ. If it moves from room 3 to room 5, its entry has to leave the map of room 3 and
    // enter that of room 5.
    const Attachment stored = m_dao->findAttachmentByAttachmentId(attachment.attachmentId());
    if (stored.isNull()) {
        qCritical() << "Attachment not found by attachmentId" << attachment.attachmentId();
        return;
    }
    m_dao->updateAttachment(attachment);
    // Old before new: with the same id and room, the other order would remove the entry that was
    // just inserted.
    onAttachmentDeleted(stored);
    onAttachmentInserted(attachment);
}

void AttachmentCache::deleteAttachmentByAttachmentId(qint64 attachmentId) {
    // Tells the room and message to update. For an unknown id nothing is written and nothing
    // logged, unlike in updateAttachment().
    const Attachment attachment = findAttachmentByAttachmentId(attachmentId);
    if (attachment.isNull())
        return;
    m_dao->deleteAttachmentByAttachmentId(attachmentId);
    onAttachmentDeleted(attachment);
}

void AttachmentCache::deleteAttachmentsByRoomId(qint64 roomId) {
    m_dao->deleteAttachmentsByRoomId(roomId);
    // The hash is kept by attachment and by message, not by room, so it can't drop just this
    // room's part.
    m_attachmentHash.clear();
    m_attachmentIdToLastModifiedCache.remove(roomId);
    m_attachmentSummaryChecksumCache.remove(roomId);
}

Attachment AttachmentCache::findAttachmentByAttachmentId(qint64 attachmentId) {
    return m_attachmentHash.findAttachmentByAttachmentId(attachmentId);
}

AttachmentSet AttachmentCache::selectAttachmentsByTextMessageId(qint64 textMessageId) {
    return m_attachmentHash.selectAttachmentsByTextMessageId(textMessageId);
}

AttachmentSet AttachmentCache::selectAttachmentsByAttachmentIds(const FlatSet<qint64>& attachmentIds) {
    return m_attachmentHash.selectAttachmentsByAttachmentIds(attachmentIds);
}

EntityIdToLastModifiedMap AttachmentCache::attachmentIdToLastModifiedMap(qint64 roomId) {
    return m_attachmentIdToLastModifiedCache.get(roomId);
}

EntityIdToLastModifiedMap AttachmentCache::attachmentIdToLastModifiedMap(qint64 roomId,
                                                                         const EntityIdRange& range) {
    // Cuts the range out of the map of the whole room, so one cached map serves all ranges.
    return m_attachmentIdToLastModifiedCache.get(roomId).submap(range);
}

FlatSet<qint64> AttachmentCache::attachmentIdsByState(const AttachmentState& state) {
    return m_dao->attachmentIdsByState(state);
}

FlatSet<qint64> AttachmentCache::attachmentIdsByUserId(qint64 userId) {
    return m_dao->attachmentIdsByUserId(userId);
}

void AttachmentCache::deleteAttachmentsByTextMessageId(qint64 textMessageId) {
    // Read before the deletion: afterwards nothing would tell which rooms the attachments were in.
    const AttachmentSet attachments = m_dao->selectAttachmentsByTextMessageId(textMessageId);
    m_dao->deleteAttachmentsByTextMessageId(textMessageId);
    onAttachmentsDeleted(attachments);
}

void AttachmentCache::deleteAttachmentsByUserId(qint64 userId) {
    // As above, the attachments have to be read while they still exist.
    const AttachmentSet attachments =
        m_dao->selectAttachmentsByAttachmentIds(m_dao->attachmentIdsByUserId(userId));
    m_dao->deleteAttachmentsByUserId(userId);
    onAttachmentsDeleted(attachments);
}

QByteArray AttachmentCache::attachmentSummaryChecksum(qint64 roomId, int pageSize) {
    return m_attachmentSummaryChecksumCache.summaryChecksum(roomId, pageSize);
}

qint64 AttachmentCache::attachmentCount() {
    return m_dao->attachmentCount();
}

void AttachmentCache::onAttachmentInserted(const Attachment& attachment) {
    // Removes rather than inserts: the hash may hold a list of the message's attachments without
    // this one. The next request reads the list again.
    m_attachmentHash.removeAttachment(attachment);
    m_attachmentIdToLastModifiedCache.insertEntity(attachment.roomId(), attachment.attachmentId(),
                                                   attachment.lastModifiedUtcMillis());
    // Comes after the change of the last modified times, which the checksum cache refers to.
    m_attachmentSummaryChecksumCache.onEntityChanged(attachment.roomId(), attachment.attachmentId());
}

void AttachmentCache::onAttachmentDeleted(const Attachment& attachment) {
    m_attachmentHash.removeAttachment(attachment);
    m_attachmentIdToLastModifiedCache.removeEntity(attachment.roomId(), attachment.attachmentId());
    m_attachmentSummaryChecksumCache.onEntityChanged(attachment.roomId(), attachment.attachmentId());
}

// Their messages mostly go, too, and with them what the hash knows of those without attachments.
void AttachmentCache::onAttachmentsDeleted(const AttachmentSet& attachments) {
    m_attachmentHash.clear();
    // The hash is empty by now; this loop is for the last modified times and checksums, which are
    // kept by room.
    for (const Attachment& attachment : attachments)
        onAttachmentDeleted(attachment);
}

void AttachmentCache::clear() {
    // Only memory is emptied. The attachments in m_dao stay and are read again when needed.
    m_attachmentHash.clear();
    m_attachmentIdToLastModifiedCache.clear();
    m_attachmentSummaryChecksumCache.clear();
}

QString AttachmentCache::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_attachmentHash.toString()", m_attachmentHash)
        .append("m_attachmentIdToLastModifiedCache.size()", m_attachmentIdToLastModifiedCache.size())
        .append("m_attachmentSummaryChecksumCache.size()", m_attachmentSummaryChecksumCache.size())
        .toString();
}

} // namespace storage_cache_impl
