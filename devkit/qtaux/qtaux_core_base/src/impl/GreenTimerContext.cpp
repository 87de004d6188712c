#include "GreenTimerContext.h"

#include "ExecutionMonitor.h"
#include "GreenTimer.h"

#include <QPointer>
#include <QThreadStorage>

namespace green_timer_impl {

namespace {

constexpr int MasterInterval = 50;

QThreadStorage<GreenTimerContext>& contexts() {
    static QThreadStorage<GreenTimerContext> storage;
    return storage;
}

} // namespace

GreenTimerContext::GreenTimerContext() {
    m_clock.start();
    m_masterTimer.setInterval(MasterInterval);
    connect(&m_masterTimer, &QTimer::timeout, this, &GreenTimerContext::onService);
}

GreenTimerContext* GreenTimerContext::instanceForCurrentThread() {
    return &contexts().localData();
}

GreenTimerContext* GreenTimerContext::existingForCurrentThread() {
    return contexts().hasLocalData() ? instanceForCurrentThread() : nullptr;
}

void GreenTimerContext::scheduleKick(GreenTimer* timer, qint64 interval) {
    // Half a tick early, so that timers fire around their time and not always after it.
    m_schedule.reinsert(m_clock.elapsed() + interval - MasterInterval / 2, timer);
    if (!m_masterTimer.isActive())
        m_masterTimer.start();
}

void GreenTimerContext::onService() {
    // A timeout handler may delete timers that are due in the same tick, and one that throws must not
    // take the others along.
    QList<QPointer<GreenTimer>> dueTimers;
    for (GreenTimer* timer : m_schedule.takeByKeyLessThan(m_clock.elapsed()))
        dueTimers.append(timer);
    for (const QPointer<GreenTimer>& timer : dueTimers) {
        if (timer)
            ExecutionMonitor::execute([&timer] { timer->onKickByMasterTimer(); });
    }
    if (m_schedule.isEmpty())
        m_masterTimer.stop();
}

} // namespace green_timer_impl
