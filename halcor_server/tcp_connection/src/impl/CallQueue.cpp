#include "CallQueue.h"

#include "CallRounds.h"

namespace tcp_connection_impl {

void CallQueue::enqueue(const Call& call) {
    m_calls.enqueue(call);
    if (m_calls.size() == 1)
        m_rounds->enqueue(this);
}

void CallQueue::callNext() {
    const Call call = m_calls.dequeue();
    if (!m_calls.isEmpty())
        m_rounds->enqueue(this);
    call();
}

} // namespace tcp_connection_impl
