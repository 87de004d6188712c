#pragma once

#include <QHash>
#include <QList>
#include <QSocketNotifier>

#include <array>
#include <atomic>

namespace event_dispatcher_impl {

// Waits for the sockets of a thread, or for a call from another one.
class SocketWatch {
public:
    SocketWatch();
    ~SocketWatch();
    SocketWatch(const SocketWatch&) = delete;
    SocketWatch& operator=(const SocketWatch&) = delete;

    // A socket has one notifier of each type; a new one takes the place of the old one.
    void add(QSocketNotifier* notifier);
    void remove(QSocketNotifier* notifier);

    // Returns when a socket is ready, after call(), or when the time is over, which is never when it is
    // negative. Tells whether there was a call.
    bool wait(int millis);
    // Tells the sockets found ready, if any.
    bool notify();

    // Ends the present wait, or the next one. For any thread.
    void call();

private:
    using Notifiers = std::array<QSocketNotifier*, 3>; // by their type

    bool watch(int socket, const Notifiers& notifiers);
    void answerCall();

    const int m_epoll;
    const int m_callCounter;
    std::atomic_bool m_isCalled = false;
    QHash<int, Notifiers> m_notifiers;
    QList<QSocketNotifier*> m_ready;
};

} // namespace event_dispatcher_impl
