#include "EventLoopFreezeLogger.h"

#include <QDebug>
#include <QThread>

namespace {

constexpr int TickInterval = 100;
constexpr int LongestSilentInterval = 2 * TickInterval;

} // namespace

EventLoopFreezeLogger::EventLoopFreezeLogger(QObject* parent) : QObject(parent) {
    m_timer.setTimerType(Qt::PreciseTimer);
    connect(&m_timer, &QTimer::timeout, this, &EventLoopFreezeLogger::onService);
    m_timer.start(TickInterval);
    m_sinceLastTick.start();
}

void EventLoopFreezeLogger::onService() {
    const qint64 elapsed = m_sinceLastTick.restart();
    if (elapsed > LongestSilentInterval)
        qWarning() << "Freeze for" << elapsed - TickInterval << "millis in"
                   << QThread::currentThread()->objectName();
}
