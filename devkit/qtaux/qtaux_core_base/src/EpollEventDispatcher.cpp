#include "EpollEventDispatcher.h"

#include "SocketWatch.h"
#include "TimerList.h"

#include <QCoreApplication>

using event_dispatcher_impl::SocketWatch;
using event_dispatcher_impl::TimerList;

EpollEventDispatcher::EpollEventDispatcher()
    : m_sockets(std::make_unique<SocketWatch>()), m_timers(std::make_unique<TimerList>()) {}

EpollEventDispatcher::~EpollEventDispatcher() = default;

bool EpollEventDispatcher::processEvents(QEventLoop::ProcessEventsFlags flags) {
    m_isInterrupted = false;
    Q_EMIT awake();
    const quint64 turn = ++m_turnCount;
    QCoreApplication::sendPostedEvents();
    // An event loop inside a handler may have answered the call for an event that is still posted.
    const bool maySleep = flags.testFlag(QEventLoop::WaitForMoreEvents) && turn == m_turnCount;
    if (maySleep && !m_isInterrupted)
        Q_EMIT aboutToBlock();
    if (m_isInterrupted)
        return false;

    const bool wasCalled = m_sockets->wait(maySleep ? m_timers->millisToNext() : 0);
    const bool hadSockets = m_sockets->notify();
    const bool hadTimers = m_timers->fire();
    return wasCalled || hadSockets || hadTimers;
}

void EpollEventDispatcher::registerSocketNotifier(QSocketNotifier* notifier) {
    m_sockets->add(notifier);
}

void EpollEventDispatcher::unregisterSocketNotifier(QSocketNotifier* notifier) {
    m_sockets->remove(notifier);
}

void EpollEventDispatcher::registerTimer(int id, qint64 interval, Qt::TimerType type, QObject* receiver) {
    m_timers->add(TimerInfo(id, int(interval), type), receiver);
}

bool EpollEventDispatcher::unregisterTimer(int id) {
    return m_timers->remove(id);
}

bool EpollEventDispatcher::unregisterTimers(QObject* receiver) {
    return m_timers->removeAllOf(receiver);
}

QList<QAbstractEventDispatcher::TimerInfo> EpollEventDispatcher::registeredTimers(QObject* receiver) const {
    return m_timers->timersOf(receiver);
}

int EpollEventDispatcher::remainingTime(int id) {
    return m_timers->remainingMillis(id);
}

void EpollEventDispatcher::wakeUp() {
    m_sockets->call();
}

void EpollEventDispatcher::interrupt() {
    m_isInterrupted = true;
    wakeUp();
}
