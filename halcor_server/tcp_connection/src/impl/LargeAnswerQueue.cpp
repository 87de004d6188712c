/*
 * Hands each answer a ticket whose destruction frees a place and starts the next request.
 */
#include "LargeAnswerQueue.h"

namespace tcp_connection_impl {

namespace {

constexpr int MaxAnswerCount = 2;

} // namespace

void LargeAnswerQueue::enqueue(const Answer& answer, const Ticket& waitingTicket) {
    if (m_isClosed)
        return;
    m_requests.enqueue({answer, waitingTicket});
    answerNext();
}

void LargeAnswerQueue::close() {
    m_isClosed = true;
    m_requests.clear();
}

void LargeAnswerQueue::onAnswerGone() {
    --m_answerCount;
    answerNext();
}

void LargeAnswerQueue::answerNext() {
    while (m_answerCount < MaxAnswerCount && !m_requests.isEmpty()) {
        // Counted before the call, so an answer that enqueues another keeps to the limit.
        ++m_answerCount;
        const Ticket ticket = createTicket();
        connect(ticket.get(), &QObject::destroyed, this, &LargeAnswerQueue::onAnswerGone);
        // The copy keeps the waiting ticket alive until the answer has been called.
        const Request request = m_requests.dequeue();
        request.answer(ticket);
    }
}

} // namespace tcp_connection_impl
