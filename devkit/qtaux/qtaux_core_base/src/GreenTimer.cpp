/*
 * Hands every start, stop and query to the calling thread's GreenTimerContext, so the timer itself
 * holds only its settings.
 */
#include "GreenTimer.h"

#include "GreenTimerContext.h"

using green_timer_impl::GreenTimerContext;

GreenTimer::GreenTimer(QObject* parent) : QObject(parent) {}

GreenTimer::~GreenTimer() {
    stop();
}

void GreenTimer::start() {
    GreenTimerContext::instanceForCurrentThread()->scheduleKick(this, m_interval);
}

void GreenTimer::start(qint64 millis) {
    setInterval(millis);
    start();
}

void GreenTimer::stop() {
    // Asks for an existing context only, so stopping a timer on a thread without one, as the
    // destructor may, does nothing.
    if (auto* context = GreenTimerContext::existingForCurrentThread())
        context->cancelKick(this);
}

bool GreenTimer::isActive() const {
    const auto* context = GreenTimerContext::existingForCurrentThread();
    return context && context->contains(this);
}

void GreenTimer::onKickByMasterTimer() {
    // Scheduled before the signal, so that a handler can still stop or restart the timer.
    if (!m_isSingleShot)
        start();
    Q_EMIT timeout();
}
