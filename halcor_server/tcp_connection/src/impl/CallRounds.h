#pragma once

#include <QPointer>
#include <QQueue>
#include <QTimer>

namespace tcp_connection_impl {

class CallQueue;

// Lets clients take turns on the main thread, one call each: whoever sends more, or over more connections,
// makes the others wait no longer than that.
class CallRounds {
public:
    CallRounds();

    // The queue has a call, and does not wait yet.
    void enqueue(CallQueue* queue);

private:
    void callForAWhile();

    QQueue<QPointer<CallQueue>> m_queues;
    QTimer m_timer;
};

} // namespace tcp_connection_impl
