/*
 * Digests a room's entities page by page, so that a change near the end of a large room costs
 * little.
 */
#include "PagedChecksum.h"

#include "EntityIdToLastModifiedMap.h"

#include <QCryptographicHash>

namespace storage_cache_impl {

QByteArray PagedChecksum::calculate(const EntityIdToLastModifiedMap& entities) {
    // Goes on behind the last remembered page, so pages already digested are not cut again.
    EntityPageList pages = m_lastEntityIds.isEmpty()
                               ? entities.paginate(m_pageSize)
                               : entities.paginate(m_pageSize, m_lastEntityIds.constLast() + 1);
    const QByteArray lastDigest = pages.isEmpty() ? QByteArray() : pages.takeLast().checksum();
    for (const EntityPage& page : std::as_const(pages)) {
        m_lastEntityIds.append(page.lastEntityId());
        m_digests.append(page.checksum());
    }
    QCryptographicHash hash(QCryptographicHash::Sha1);
    hash.addData(m_digests);
    hash.addData(lastDigest);
    return hash.result();
}

void PagedChecksum::onEntityChanged(qint64 entityId) {
    // With last ids 10, 20, 30, a change of 25 finds index 2: two pages stay, and 2 * 20 = 40
    // digest bytes.
    const auto changedPage = std::ranges::lower_bound(std::as_const(m_lastEntityIds), entityId);
    const qsizetype unchangedCount = changedPage - m_lastEntityIds.cbegin();
    m_lastEntityIds.resize(unchangedCount);
    m_digests.truncate(unchangedCount * QCryptographicHash::hashLength(QCryptographicHash::Sha1));
}

} // namespace storage_cache_impl
