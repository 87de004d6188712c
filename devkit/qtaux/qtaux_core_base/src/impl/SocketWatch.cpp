#include "SocketWatch.h"

#include <QCoreApplication>
#include <QDebug>

#include <span>

#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <unistd.h>

namespace event_dispatcher_impl {

namespace {

constexpr std::array<quint32, 3> ReadyEvents{EPOLLIN, EPOLLOUT, EPOLLPRI}; // by QSocketNotifier::Type
constexpr size_t MaxReadySockets = 256; // at once; the others' turn comes next

} // namespace

SocketWatch::SocketWatch()
    : m_epoll(::epoll_create1(EPOLL_CLOEXEC)), m_callCounter(::eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    epoll_event event{.events = EPOLLIN, .data = {.fd = m_callCounter}};
    if (::epoll_ctl(m_epoll, EPOLL_CTL_ADD, m_callCounter, &event) != 0)
        qFatal("No event loop without epoll: %s", qPrintable(qt_error_string()));
}

SocketWatch::~SocketWatch() {
    ::close(m_callCounter);
    ::close(m_epoll);
}

void SocketWatch::add(QSocketNotifier* notifier) {
    const int socket = int(notifier->socket());
    Notifiers& notifiers = m_notifiers[socket];
    notifiers[notifier->type()] = notifier;
    if (!watch(socket, notifiers)) {
        const QString error = qt_error_string();
        qCritical().noquote() << "Cannot wait for descriptor" << socket << error;
    }
}

void SocketWatch::remove(QSocketNotifier* notifier) {
    m_ready.removeOne(notifier);
    const int socket = int(notifier->socket());
    const auto notifiers = m_notifiers.find(socket);
    if (notifiers == m_notifiers.end() || (*notifiers)[notifier->type()] != notifier)
        return;
    (*notifiers)[notifier->type()] = nullptr;
    if (*notifiers != Notifiers()) {
        watch(socket, *notifiers);
        return;
    }
    // Watched for nothing, it would still report its end, without pause.
    ::epoll_ctl(m_epoll, EPOLL_CTL_DEL, socket, nullptr);
    m_notifiers.erase(notifiers);
}

bool SocketWatch::watch(int socket, const Notifiers& notifiers) {
    epoll_event event{.events = 0, .data = {.fd = socket}};
    for (size_t type = 0; type < notifiers.size(); ++type) {
        if (notifiers[type])
            event.events |= ReadyEvents[type];
    }
    // Whether it is watched already only epoll knows: it forgets a socket that is closed, and the number may
    // belong to another one since.
    return ::epoll_ctl(m_epoll, EPOLL_CTL_MOD, socket, &event) == 0 ||
           (errno == ENOENT && ::epoll_ctl(m_epoll, EPOLL_CTL_ADD, socket, &event) == 0);
}

bool SocketWatch::wait(int millis) {
    // Left over when a handler has thrown or runs an event loop of its own. Who is still ready is found
    // again.
    m_ready.clear();
    std::array<epoll_event, MaxReadySockets> events;
    const int count = ::epoll_wait(m_epoll, events.data(), int(events.size()), millis);
    bool wasCalled = false;
    for (const epoll_event& event : std::span(events).first(size_t(std::max(count, 0)))) {
        if (event.data.fd == m_callCounter) {
            answerCall();
            wasCalled = true;
            continue;
        }
        const Notifiers notifiers = m_notifiers.value(event.data.fd);
        for (size_t type = 0; type < notifiers.size(); ++type) {
            if (notifiers[type] && (event.events & (ReadyEvents[type] | EPOLLHUP | EPOLLERR)))
                m_ready.append(notifiers[type]);
        }
    }
    return wasCalled;
}

bool SocketWatch::notify() {
    const bool hasReady = !m_ready.isEmpty();
    while (!m_ready.isEmpty()) {
        QEvent event(QEvent::SockAct);
        QCoreApplication::sendEvent(m_ready.takeFirst(), &event);
    }
    return hasReady;
}

void SocketWatch::call() {
    if (!m_isCalled.exchange(true))
        ::eventfd_write(m_callCounter, 1);
}

void SocketWatch::answerCall() {
    // In this order: a call in between writes nothing, and what it is about is looked at after this. The
    // other way round its number would be lost, and with it all calls to come.
    eventfd_t calls = 0;
    ::eventfd_read(m_callCounter, &calls);
    m_isCalled = false;
}

} // namespace event_dispatcher_impl
