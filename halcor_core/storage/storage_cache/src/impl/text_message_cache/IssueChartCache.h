#pragma once

#include "IssueChart.h"
#include "IssueFilter.h"
#include "LazyHash.h"

class RoomDao;
class TextMessage;

namespace storage_cache_impl {

// The issue charts, by filter. The filter of a chart of all rooms names them all,
// so a new room makes it another chart.
class IssueChartCache : public LazyHash<IssueFilter, IssueChart> {
public:
    IssueChartCache(std::function<IssueChart(const IssueFilter&)> read, RoomDao* rooms)
        : LazyHash(std::move(read)), m_rooms(rooms) {}

    const IssueChart& issueChart(const IssueFilter& filter);
    // Drops all charts if this is an issue.
    void onTextMessageChanged(const TextMessage& message);
    void removeChartsWithIssuesOf(qint64 roomId);

private:
    RoomDao* m_rooms;
};

} // namespace storage_cache_impl
