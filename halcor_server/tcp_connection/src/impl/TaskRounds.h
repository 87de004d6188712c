#pragma once

#include <QPointer>
#include <QQueue>
#include <QTimer>

namespace tcp_connection_impl {

class ClientTasks;

// Lets clients take turns on a thread, one task each: whoever sends more, or over more connections, makes the
// others wait no longer than that. Every second turn is for those who have just come with something new: they
// wait for nobody who sends faster than the server answers.
class TaskRounds {
public:
    TaskRounds();

    // For a client that had nothing to do until now, or whose turn leaves it something to do: called in that
    // turn, it waits behind everybody else who had one.
    void enqueue(ClientTasks* tasks);

private:
    using Clients = QQueue<QPointer<ClientTasks>>;

    void runForAWhile();
    bool isEmpty() const { return m_newClients.isEmpty() && m_clients.isEmpty(); }
    ClientTasks* takeNext();

    Clients m_newClients;
    Clients m_clients;
    const ClientTasks* m_current = nullptr; // whose turn it is
    bool m_isTurnOfNewOnes = true;
    QTimer m_timer;
};

} // namespace tcp_connection_impl
