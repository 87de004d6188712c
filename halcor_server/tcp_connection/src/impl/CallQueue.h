#pragma once

#include <QObject>
#include <QQueue>

#include <functional>

namespace tcp_connection_impl {

class CallRounds;

// What there is to do for one client on the main thread, in the order in which its worker tells it.
class CallQueue : public QObject {
public:
    using Call = std::function<void()>;

    CallQueue(CallRounds* rounds, QObject* parent) : QObject(parent), m_rounds(rounds) {}

    void enqueue(const Call& call);
    // The call may throw, and may destroy the queue.
    void callNext();

private:
    CallRounds* const m_rounds;
    QQueue<Call> m_calls;
};

} // namespace tcp_connection_impl
