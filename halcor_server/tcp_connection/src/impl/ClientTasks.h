#pragma once

#include <QObject>
#include <QQueue>

#include <functional>

namespace tcp_connection_impl {

class TaskRounds;

// What there is to do for one client on a thread, in its order.
class ClientTasks : public QObject {
public:
    using Task = std::function<void()>;

    ClientTasks(TaskRounds* rounds, QObject* parent) : QObject(parent), m_rounds(rounds) {}

    void enqueue(const Task& task);
    // The task may throw, and may destroy the queue.
    void runNext();

private:
    TaskRounds* const m_rounds;
    QQueue<Task> m_tasks;
};

} // namespace tcp_connection_impl
