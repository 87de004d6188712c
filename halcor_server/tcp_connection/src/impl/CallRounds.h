#pragma once

#include <QPointer>
#include <QQueue>
#include <QTimer>

namespace tcp_connection_impl {

class CallQueue;

// Lets clients take turns on the main thread, one call each: whoever sends more, or over more connections,
// makes the others wait no longer than that. Every second turn is for those who have just come with something
// new: they wait for nobody who sends faster than the server answers.
class CallRounds {
public:
    CallRounds();

    // The queue has a call, and does not wait yet.
    void enqueueNew(CallQueue* queue) { enqueue(queue, &m_newQueues); }
    // It has another one after its turn.
    void enqueueAgain(CallQueue* queue) { enqueue(queue, &m_queues); }

private:
    using Queues = QQueue<QPointer<CallQueue>>;

    void enqueue(CallQueue* queue, Queues* queues);
    void callForAWhile();
    bool isEmpty() const { return m_newQueues.isEmpty() && m_queues.isEmpty(); }
    CallQueue* takeNext();

    Queues m_newQueues;
    Queues m_queues;
    bool m_isTurnOfNewOnes = true;
    QTimer m_timer;
};

} // namespace tcp_connection_impl
