#pragma once

#include <QHash>
#include <QList>
#include <QMultiMap>

class GreenTimer;

namespace green_timer_impl {

// Timers by the time they are due. Each is in it once or not at all.
class GreenTimerMap {
public:
    void reinsert(qint64 dueTime, GreenTimer* timer);
    void remove(const GreenTimer* timer);
    bool isEmpty() const { return m_timers.isEmpty(); }
    bool contains(const GreenTimer* timer) const { return m_dueTimes.contains(timer); }

    // The earliest first, and of those due in the same millisecond the last one scheduled.
    QList<GreenTimer*> takeByKeyLessThan(qint64 now);

private:
    QMultiMap<qint64, GreenTimer*> m_timers;
    QHash<const GreenTimer*, qint64> m_dueTimes;
};

} // namespace green_timer_impl
