/*
 * Keeps timers sorted by due time and sends a QTimerEvent to the receivers of those that are due.
 * fire() puts a timer back with its next due time before it sends, so that the handler may add,
 * remove or ask for timers. Until the handler returns, the timer is marked as firing, which keeps
 * event loops run by the handler from sending to it again or waking up for it.
 */
#include "TimerList.h"

#include <QCoreApplication>
#include <QScopeGuard>
#include <QTimerEvent>

#include <algorithm>

namespace event_dispatcher_impl {

namespace {

// Never nothing: what a handler starts is not due before the next turn.
std::chrono::nanoseconds intervalOf(const QAbstractEventDispatcher::TimerInfo& info) {
    return std::max<std::chrono::nanoseconds>(std::chrono::milliseconds(info.interval),
                                              std::chrono::nanoseconds(1));
}

// Rounded up, so that nobody wakes up before it is time.
int millisUntil(std::chrono::steady_clock::time_point time) {
    const auto rest = std::chrono::ceil<std::chrono::milliseconds>(time - std::chrono::steady_clock::now());
    return int(std::max<qint64>(rest.count(), 0));
}

auto hasId(int id) {
    return [id](const auto& timer) { return timer.info.timerId == id; };
}

} // namespace

void TimerList::add(const TimerInfo& info, QObject* receiver) {
    insert({info, receiver, Clock::now() + intervalOf(info)});
}

bool TimerList::remove(int id) {
    return std::erase_if(m_timers, hasId(id)) > 0;
}

bool TimerList::removeAllOf(const QObject* receiver) {
    return std::erase_if(m_timers, [&](const Timer& timer) { return timer.receiver == receiver; }) > 0;
}

QList<TimerList::TimerInfo> TimerList::timersOf(const QObject* receiver) const {
    QList<TimerInfo> infos;
    for (const Timer& timer : m_timers) {
        if (timer.receiver == receiver)
            infos.append(timer.info);
    }
    return infos;
}

int TimerList::remainingMillis(int id) const {
    const auto timer = std::find_if(m_timers.begin(), m_timers.end(), hasId(id));
    return timer == m_timers.end() ? -1 : millisUntil(timer->dueTime);
}

int TimerList::millisToNext() const {
    // A timer whose handler runs is passed over: a nested event loop would otherwise wake up again
    // and again for what fire() doesn't send.
    const auto next = std::find_if(m_timers.begin(), m_timers.end(), std::not_fn(&Timer::isFiring));
    return next == m_timers.end() ? -1 : millisUntil(next->dueTime);
}

bool TimerList::fire() {
    const Clock::time_point now = Clock::now();
    bool hasFired = false;
    while (!m_timers.empty() && m_timers.front().dueTime <= now) {
        const Timer timer = m_timers.front();
        Timer next = timer;
        next.dueTime += intervalOf(timer.info);
        // With 60 ms, due at 120 and now 210, the next would be 180, which has passed, so it
        // becomes 270. A due time after now is also what ends the loop.
        if (next.dueTime <= now) // what was missed is not made up for
            next.dueTime = now + intervalOf(timer.info);
        next.isFiring = true;
        m_timers.erase(m_timers.begin());
        insert(next);
        if (timer.isFiring) // its handler runs an event loop
            continue;
        hasFired |= timer.info.interval > 0;
        send(timer);
    }
    return hasFired;
}

void TimerList::insert(const Timer& timer) {
    // Behind those due at the same time, so that the earlier one fires first.
    const auto place =
        std::upper_bound(m_timers.begin(), m_timers.end(), timer,
                         [](const Timer& left, const Timer& right) { return left.dueTime < right.dueTime; });
    m_timers.insert(place, timer);
}

void TimerList::send(const Timer& timer) {
    // Runs also when the handler throws. The timer is searched by id, as the handler may have
    // removed it or moved the elements.
    const auto end = qScopeGuard([this, id = timer.info.timerId] {
        const auto sent = std::find_if(m_timers.begin(), m_timers.end(), hasId(id));
        if (sent != m_timers.end())
            sent->isFiring = false;
    });
    QTimerEvent event(timer.info.timerId);
    QCoreApplication::sendEvent(timer.receiver, &event);
}

} // namespace event_dispatcher_impl
