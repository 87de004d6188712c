#include "PushQueue.h"

namespace push_notification_sender_impl {

namespace {

constexpr int MaxSentPerTurn = 100;
// Clients may ask faster than phones can be told. No more than this may be under way to a service either.
constexpr qsizetype MaxWaiting = 10'000;

} // namespace

PushQueue::PushQueue(QObject* parent) : QObject(parent) {
    connect(&m_nextTurn, &QTimer::timeout, this, &PushQueue::sendSome);
}

void PushQueue::enqueue(const std::function<void()>& send) {
    if (m_waiting.size() == MaxWaiting)
        return;
    m_waiting.enqueue(send);
    if (!m_nextTurn.isActive())
        m_nextTurn.start();
}

void PushQueue::sendSome() {
    for (int count = 0; count < MaxSentPerTurn && !m_waiting.isEmpty(); ++count)
        m_waiting.dequeue()();
    if (m_waiting.isEmpty())
        m_nextTurn.stop();
}

} // namespace push_notification_sender_impl
