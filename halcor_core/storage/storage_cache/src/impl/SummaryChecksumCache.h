#pragma once

#include "IdToLastModifiedCache.h"
#include "PagedChecksum.h"

namespace storage_cache_impl {

// The summary checksums of the rooms' messages or attachments, by room and page size.
class SummaryChecksumCache {
public:
    explicit SummaryChecksumCache(IdToLastModifiedCache* entities) : m_entities(entities) {}

    QByteArray summaryChecksum(qint64 roomId, qint64 pageSize);
    void onEntityChanged(qint64 roomId, qint64 entityId);

    void remove(qint64 roomId);
    void clear();
    qsizetype size() const { return m_checksums.size(); }

    QByteArray toByteArray() const;
    bool fromByteArray(const QByteArray& bytes);

private:
    IdToLastModifiedCache* m_entities;
    QHash<qint64, QHash<qint64, QByteArray>> m_checksums;
    // For the page size asked for last; clients ask for the same one all the time.
    QHash<qint64, PagedChecksum> m_pagedChecksums;
};

} // namespace storage_cache_impl
