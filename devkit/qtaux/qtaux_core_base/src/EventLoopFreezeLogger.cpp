#include "EventLoopFreezeLogger.h"

#include <QDateTime>
#include <QDebug>
#include <QThread>

namespace {

constexpr int TickInterval = 100;
constexpr int LongestSilentInterval = 2 * TickInterval;

} // namespace

EventLoopFreezeLogger::EventLoopFreezeLogger(QObject* parent)
    : QObject(parent), m_lastTickUtcMillis(QDateTime::currentMSecsSinceEpoch()) {
    m_timer.setTimerType(Qt::PreciseTimer);
    connect(&m_timer, &QTimer::timeout, this, &EventLoopFreezeLogger::onService);
    m_timer.start(TickInterval);
}

void EventLoopFreezeLogger::onService() {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const qint64 elapsed = now - std::exchange(m_lastTickUtcMillis, now);
    if (elapsed > LongestSilentInterval)
        qWarning() << "Freeze for" << elapsed - TickInterval << "millis in"
                   << QThread::currentThread()->objectName();
}
