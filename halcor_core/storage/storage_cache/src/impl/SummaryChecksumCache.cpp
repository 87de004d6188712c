/*
 * Remembers finished checksums by room and page size, and computes a new one from the room's
 * entity times. A change drops the room's finished checksums, but keeps the digests of the pages
 * before it.
 */
#include "SummaryChecksumCache.h"

#include "StorageCacheUtil.h"

namespace storage_cache_impl {

namespace {

// Clients use one or two, but anybody may ask for any number.
constexpr qsizetype MaxPageSizesOfRoom = 8;

} // namespace

QByteArray SummaryChecksumCache::summaryChecksum(qint64 roomId, qint64 pageSize) {
    // Empty means unknown here; a finished SHA-1 has 20 bytes.
    if (const QByteArray known = m_checksums.value(roomId).value(pageSize); !known.isEmpty())
        return known;
    const EntityIdToLastModifiedMap& entities = m_entities->get(roomId);
    auto paged = m_pagedChecksums.find(roomId);
    // Pages cut at another size are of no use, so the digests start anew.
    if (paged == m_pagedChecksums.end() || paged->pageSize() != pageSize)
        paged = m_pagedChecksums.insert(roomId, PagedChecksum(pageSize));
    QHash<qint64, QByteArray>& checksums = m_checksums[roomId];
    // A ninth page size clears the eight before it, which bounds the memory per room.
    if (checksums.size() >= MaxPageSizesOfRoom)
        checksums.clear();
    return *checksums.insert(pageSize, paged->calculate(entities));
}

void SummaryChecksumCache::onEntityChanged(qint64 roomId, qint64 entityId) {
    m_checksums.remove(roomId);
    const auto paged = m_pagedChecksums.find(roomId);
    if (paged != m_pagedChecksums.end())
        paged->onEntityChanged(entityId);
}

void SummaryChecksumCache::remove(qint64 roomId) {
    m_checksums.remove(roomId);
    m_pagedChecksums.remove(roomId);
}

void SummaryChecksumCache::clear() {
    m_checksums.clear();
    m_pagedChecksums.clear();
}

QByteArray SummaryChecksumCache::toByteArray() const {
    return StorageCacheUtil::toByteArray(m_checksums);
}

// Page digests are not saved; the first checksum that is missing builds them again.
bool SummaryChecksumCache::fromByteArray(const QByteArray& bytes) {
    return StorageCacheUtil::fromByteArray(bytes, &m_checksums);
}

} // namespace storage_cache_impl
