#include "TaskRounds.h"

#include "ClientTasks.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QScopedValueRollback>

using namespace std::chrono_literals;

namespace tcp_connection_impl {

namespace {

// Then the event loop goes on: answers leave, the database commits. With longer ones everybody waits longer,
// with shorter ones the commits take more of the time.
constexpr auto RoundLength = 3ms;

} // namespace

TaskRounds::TaskRounds() {
    QObject::connect(&m_timer, &QTimer::timeout, &m_timer, [this] { runForAWhile(); });
}

void TaskRounds::enqueue(ClientTasks* tasks) {
    (tasks == m_current ? m_clients : m_newClients).enqueue(tasks);
    if (!m_timer.isActive())
        m_timer.start(0ms);
}

// A task that throws ends the round, not the timer.
void TaskRounds::runForAWhile() {
    const QDeadlineTimer end(RoundLength);
    while (!end.hasExpired()) {
        // Answers leave, and what has come meanwhile, like the next messages of those who got one, shares the
        // commit.
        if (isEmpty())
            QCoreApplication::sendPostedEvents();
        if (isEmpty())
            break;
        if (ClientTasks* const tasks = takeNext()) {
            const QScopedValueRollback<const ClientTasks*> current(m_current, tasks);
            tasks->runNext();
        }
    }
    if (isEmpty())
        m_timer.stop();
}

ClientTasks* TaskRounds::takeNext() {
    const bool isNewOne = m_clients.isEmpty() || (m_isTurnOfNewOnes && !m_newClients.isEmpty());
    m_isTurnOfNewOnes = !isNewOne;
    return (isNewOne ? m_newClients : m_clients).dequeue();
}

} // namespace tcp_connection_impl
