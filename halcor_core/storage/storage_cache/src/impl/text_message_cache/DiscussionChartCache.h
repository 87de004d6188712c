/*
 * Adds to a lazy hash of charts what it can't do alone: follow single messages, and be saved and
 * restored.
 */
#pragma once

#include "DiscussionChart.h"
#include "LazyHash.h"

namespace storage_cache_impl {

// The discussion charts, by room.
class DiscussionChartCache : public LazyHash<qint64, DiscussionChart> {
public:
    using LazyHash::LazyHash;

    void onTextMessageInserted(const TextMessage& message);
    void onTextMessageDeleted(const TextMessage& message);

    QByteArray toByteArray() const;
    bool fromByteArray(const QByteArray& bytes);
};

} // namespace storage_cache_impl
