/*
 * Stands in the rounds once while tasks wait, never twice.
 */
#include "ClientTasks.h"

#include "TaskRounds.h"

namespace tcp_connection_impl {

void ClientTasks::enqueue(const Task& task) {
    m_tasks.enqueue(task);
    if (m_tasks.size() == 1)
        m_rounds->enqueue(this);
}

void ClientTasks::runNext() {
    const Task task = m_tasks.dequeue();
    if (!m_tasks.isEmpty())
        m_rounds->enqueue(this);
    // Runs last, because this object may be gone afterwards.
    task();
}

} // namespace tcp_connection_impl
