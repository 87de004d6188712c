#pragma once

#include <QByteArray>
#include <QList>

class EntityIdToLastModifiedMap;

namespace storage_cache_impl {

// The summary checksum of one room. It remembers the digests of the pages:
// after a change only the pages from the changed one on are cut and digested anew.
class PagedChecksum {
public:
    explicit PagedChecksum(qint64 pageSize) : m_pageSize(pageSize) {}

    qint64 pageSize() const { return m_pageSize; }

    QByteArray calculate(const EntityIdToLastModifiedMap& entities);
    void onEntityChanged(qint64 entityId);

private:
    qint64 m_pageSize;
    // Of all pages but the last one, which may still grow.
    QList<qint64> m_lastEntityIds;
    QByteArray m_digests; // in one piece: a large room has many thousands
};

} // namespace storage_cache_impl
