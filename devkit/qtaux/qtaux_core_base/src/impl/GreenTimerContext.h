#pragma once

#include "GreenTimerMap.h"

#include <QElapsedTimer>
#include <QObject>
#include <QTimer>

namespace green_timer_impl {

// Serves all green timers of one thread with a single Qt timer, which rests while there are none.
class GreenTimerContext : public QObject {
public:
    GreenTimerContext();

    static GreenTimerContext* instanceForCurrentThread();
    // Null before the first timer started, and again once the thread or, for the main thread, the
    // application object is gone: timers that are destroyed later still ask.
    static GreenTimerContext* existingForCurrentThread();

    void scheduleKick(GreenTimer* timer, qint64 interval);
    void cancelKick(const GreenTimer* timer) { m_schedule.remove(timer); }
    bool contains(const GreenTimer* timer) const { return m_schedule.contains(timer); }

private:
    void onService();

    QElapsedTimer m_clock; // goes on evenly when the system's time is set
    QTimer m_masterTimer;
    GreenTimerMap m_schedule;
};

} // namespace green_timer_impl
