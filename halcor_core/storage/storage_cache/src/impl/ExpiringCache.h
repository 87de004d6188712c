#pragma once

#include "FlatSet.h"

#include <QCache>

#include <functional>

namespace storage_cache_impl {

// The records that were used last, by their ids.
template <class Record>
class ExpiringCache {
public:
    ExpiringCache(qsizetype capacity, std::function<Record(qint64 id)> read)
        : m_records(capacity), m_read(std::move(read)) {}

    // A null record is not kept: it may be stored any time.
    Record get(qint64 id) {
        if (const Record* record = m_records.object(id))
            return *record;
        const Record record = m_read(id);
        if (!record.isNull())
            insert(id, record);
        return record;
    }

    // More than fit in here come from readAll at once: one by one, they would keep everybody waiting.
    template <class RecordSet, class ReadAll>
    RecordSet select(const FlatSet<qint64>& ids, ReadAll readAll) {
        if (ids.size() > m_records.maxCost())
            return readAll(ids);
        RecordSet records;
        records.reserve(ids.size());
        for (const qint64 id : ids) {
            if (const Record record = get(id); !record.isNull())
                records.insert(record);
        }
        return records;
    }

    void insert(qint64 id, const Record& record) { m_records.insert(id, new Record(record), costOf(record)); }
    void remove(qint64 id) { m_records.remove(id); }
    void clear() { m_records.clear(); }
    qsizetype size() const { return m_records.size(); }

private:
    // A long text takes the place of many records: some may have megabytes.
    static qsizetype costOf(const Record& record) {
        if constexpr (requires { record.text(); })
            return 1 + record.text().size() / 10'000;
        else
            return 1;
    }

    QCache<qint64, Record> m_records;
    std::function<Record(qint64 id)> m_read;
};

} // namespace storage_cache_impl
