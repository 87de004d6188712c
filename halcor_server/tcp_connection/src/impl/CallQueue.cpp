/*
 * Joins the rounds with its first call and rejoins while more wait.
 */
#include "CallQueue.h"

#include "CallRounds.h"

namespace tcp_connection_impl {

void CallQueue::enqueue(const Call& call) {
    m_calls.enqueue(call);
    if (m_calls.size() == 1)
        m_rounds->enqueueNew(this);
}

void CallQueue::callNext() {
    const Call call = m_calls.dequeue();
    if (!m_calls.isEmpty())
        m_rounds->enqueueAgain(this);
    // Last, since a throw must not cost the queue its turn.
    call();
}

} // namespace tcp_connection_impl
