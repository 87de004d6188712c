/*
 * Finds issue charts by filter and drops those that a change could have made wrong. They aren't
 * updated in place: the next request reads them again.
 */
#include "IssueChartCache.h"

#include "RoomDao.h"
#include "RoomSet.h"
#include "TextMessage.h"

namespace storage_cache_impl {

const IssueChart& IssueChartCache::issueChart(const IssueFilter& filter) {
    // No rooms means all rooms. They are written out, so with rooms 1 and 2 the key names {1,2},
    // and once room 3 exists, {1,2,3}.
    if (!filter.roomIds().isEmpty())
        return get(filter);
    return get(IssueFilter(filter.userIds(), m_rooms->selectAllRooms().roomIds(), filter.assigneeUserIds(),
                           filter.issueTypes(), filter.issueStatuses(), filter.priorities(),
                           filter.includeUnassigned()));
}

void IssueChartCache::onTextMessageChanged(const TextMessage& message) {
    if (message.textMessageType() == TextMessageType::Issue)
        clear();
}

void IssueChartCache::removeChartsWithIssuesOf(qint64 roomId) {
    // Goes by the rooms of the chart, not by those of the filter.
    removeIf([roomId](const std::pair<const IssueFilter&, IssueChart&>& entry) {
        return entry.second.roomIds().contains(roomId);
    });
}

} // namespace storage_cache_impl
