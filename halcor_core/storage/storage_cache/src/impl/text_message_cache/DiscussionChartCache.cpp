/*
 * Keeps discussion charts up to date as messages come and go, and turns them into bytes and back.
 * A change is applied to a chart only if it is loaded; another one will be read later, with the
 * change in it. Restoring replaces all charts or none.
 */
#include "DiscussionChartCache.h"

#include "StorageCacheUtil.h"
#include "TextMessage.h"

namespace storage_cache_impl {

void DiscussionChartCache::onTextMessageInserted(const TextMessage& message) {
    // Loading the chart here would be wasted work, and it might then count the message twice.
    if (DiscussionChart* chart = findLoaded(message.roomId()))
        chart->onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message);
}

void DiscussionChartCache::onTextMessageDeleted(const TextMessage& message) {
    if (DiscussionChart* chart = findLoaded(message.roomId()))
        chart->onTextMessageDeleted_usedByDiscussionChartCacheOnly(message);
}

QByteArray DiscussionChartCache::toByteArray() const {
    QHash<qint64, QByteArray> roomIdToBytes;
    for (const DiscussionChart& chart : *this)
        roomIdToBytes.insert(chart.roomId(), chart.toByteArray());
    return StorageCacheUtil::toByteArray(roomIdToBytes);
}

bool DiscussionChartCache::fromByteArray(const QByteArray& bytes) {
    QHash<qint64, QByteArray> roomIdToBytes;
    if (!StorageCacheUtil::fromByteArray(bytes, &roomIdToBytes))
        return false;
    QHash<qint64, DiscussionChart> charts;
    for (auto it = roomIdToBytes.cbegin(); it != roomIdToBytes.cend(); ++it) {
        const DiscussionChart chart = DiscussionChart::fromByteArray(it.value());
        // One unreadable chart rejects them all. The new ones are collected in a local hash, so
        // the present charts are still untouched.
        if (chart.isNull())
            return false;
        charts.insert(it.key(), chart);
    }
    swap(charts);
    return true;
}

} // namespace storage_cache_impl
