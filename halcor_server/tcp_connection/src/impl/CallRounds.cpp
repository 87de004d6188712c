#include "CallRounds.h"

#include "CallQueue.h"

#include <QDeadlineTimer>

using namespace std::chrono_literals;

namespace tcp_connection_impl {

namespace {

// Then the event loop goes on: answers leave, the database commits. With longer ones everybody waits longer,
// with shorter ones the commits take more of the time.
constexpr auto RoundLength = 3ms;

} // namespace

CallRounds::CallRounds() {
    QObject::connect(&m_timer, &QTimer::timeout, &m_timer, [this] { callForAWhile(); });
}

void CallRounds::enqueue(CallQueue* queue, Queues* queues) {
    queues->enqueue(queue);
    if (!m_timer.isActive())
        m_timer.start(0ms);
}

// A call that throws ends the round, not the timer.
void CallRounds::callForAWhile() {
    const QDeadlineTimer end(RoundLength);
    while (!isEmpty() && !end.hasExpired()) {
        if (CallQueue* const queue = takeNext())
            queue->callNext();
    }
    if (isEmpty())
        m_timer.stop();
}

CallQueue* CallRounds::takeNext() {
    const bool isNewOne = m_queues.isEmpty() || (m_isTurnOfNewOnes && !m_newQueues.isEmpty());
    m_isTurnOfNewOnes = !isNewOne;
    return (isNewOne ? m_newQueues : m_queues).dequeue();
}

} // namespace tcp_connection_impl
