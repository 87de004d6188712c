#pragma once

#include <QAbstractEventDispatcher>

#include <chrono>
#include <vector>

namespace event_dispatcher_impl {

// The Qt timers of a thread.
class TimerList {
public:
    using TimerInfo = QAbstractEventDispatcher::TimerInfo;

    void add(const TimerInfo& info, QObject* receiver);
    // These two tell whether there were any.
    bool remove(int id);
    bool removeAllOf(const QObject* receiver);

    QList<TimerInfo> timersOf(const QObject* receiver) const;
    int remainingMillis(int id) const; // -1 when there is no such timer
    int millisToNext() const;          // -1 when there is nothing to wait for

    // Each that is due, once. Tells whether there were any except those of 0 ms, which always are.
    bool fire();

private:
    using Clock = std::chrono::steady_clock;
    struct Timer {
        TimerInfo info;
        QObject* receiver;
        Clock::time_point dueTime;
        bool isFiring = false;
    };
    void insert(const Timer& timer);
    void send(const Timer& timer);

    std::vector<Timer> m_timers; // the next one first
};

} // namespace event_dispatcher_impl
