/*
 * Keeps two indexes in step, one by due time and one by timer, so that a timer can be moved or
 * removed without searching all the others.
 */
#include "GreenTimerMap.h"

#include <algorithm>

namespace green_timer_impl {

void GreenTimerMap::reinsert(qint64 dueTime, GreenTimer* timer) {
    remove(timer);
    m_timers.insert(dueTime, timer);
    m_dueTimes.insert(timer, dueTime);
}

void GreenTimerMap::remove(const GreenTimer* timer) {
    const auto dueTime = m_dueTimes.constFind(timer);
    if (dueTime == m_dueTimes.cend())
        return;
    const auto [first, last] = std::as_const(m_timers).equal_range(*dueTime);
    m_timers.erase(std::find(first, last, timer));
    m_dueTimes.erase(dueTime);
}

QList<GreenTimer*> GreenTimerMap::takeByKeyLessThan(qint64 now) {
    // Strictly before now: of timers due at 99, 100 and 100, a call with 100 takes the one at 99.
    const auto end = std::as_const(m_timers).lowerBound(now);
    const QList<GreenTimer*> due(m_timers.cbegin(), end);
    m_timers.erase(m_timers.cbegin(), end);
    for (const GreenTimer* timer : due)
        m_dueTimes.remove(timer);
    return due;
}

} // namespace green_timer_impl
