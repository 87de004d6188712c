#pragma once

#include <QAbstractEventDispatcher>

#include <atomic>
#include <memory>

namespace event_dispatcher_impl {
class SocketWatch;
class TimerList;
} // namespace event_dispatcher_impl

// For a thread with thousands of sockets: each turn of Qt's own event loops costs as much as there are
// sockets, here it costs as much as there is to do. The thread gets it before it starts, by
// setEventDispatcher().
//
// All else is as in Qt, but of the flags of processEvents() it knows only WaitForMoreEvents, and coarse
// timers are as precise as others.
class EpollEventDispatcher : public QAbstractEventDispatcher {
public:
    EpollEventDispatcher();
    ~EpollEventDispatcher() override;

    bool processEvents(QEventLoop::ProcessEventsFlags flags) override;

    void registerSocketNotifier(QSocketNotifier* notifier) override;
    void unregisterSocketNotifier(QSocketNotifier* notifier) override;

    void registerTimer(int id, qint64 interval, Qt::TimerType type, QObject* receiver) override;
    bool unregisterTimer(int id) override;
    bool unregisterTimers(QObject* receiver) override;
    QList<TimerInfo> registeredTimers(QObject* receiver) const override;
    int remainingTime(int id) override;

    void wakeUp() override;
    void interrupt() override;

private:
    const std::unique_ptr<event_dispatcher_impl::SocketWatch> m_sockets;
    const std::unique_ptr<event_dispatcher_impl::TimerList> m_timers;
    std::atomic_bool m_isInterrupted = false;
    quint64 m_turnCount = 0;
};
