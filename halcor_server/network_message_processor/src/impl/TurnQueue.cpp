#include "TurnQueue.h"

namespace network_message_processor_impl {

namespace {

// All clients of a large organisation may come back at once.
constexpr qsizetype MaxWaiting = 10'000;
constexpr qsizetype MaxWaitingRequestSize = 2048;

} // namespace

void TurnQueue::add(const Task& task, NetworkId network) {
    if (m_underWay.size() == m_maxUnderWay && task.requestSize > MaxWaitingRequestSize)
        return task.refuse();
    connect(task.owner, &QObject::destroyed, this,
            [this, owner = task.owner, network] { onOwnerDestroyed(owner, network); });
    m_waiting.append(network, task);
    startNext();
    if (m_waiting.size() > MaxWaiting)
        m_waiting.takeNewestOfLargest().refuse();
}

void TurnQueue::startNext() {
    if (m_waiting.isEmpty() || m_underWay.size() == m_maxUnderWay)
        return;
    const Task task = m_waiting.takeNext();
    m_underWay.insert(task.owner);
    task.start();
}

void TurnQueue::onOwnerDestroyed(const QObject* owner, NetworkId network) {
    if (!m_underWay.remove(owner))
        m_waiting.remove(network, {.owner = owner});
    else // not from a destructor, which nothing may throw out of
        QMetaObject::invokeMethod(this, &TurnQueue::startNext, Qt::QueuedConnection);
}

} // namespace network_message_processor_impl
