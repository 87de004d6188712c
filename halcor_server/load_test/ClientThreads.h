#pragma once

#include <QThread>

#include <functional>
#include <memory>
#include <vector>

// Event loops for clients that live beside the one who measures.
class ClientThreads {
public:
    ClientThreads();
    ~ClientThreads();

    // Moves it to one of the threads, with which it ends.
    void take(QObject* client);
    // Calls the function on one of the threads. What the client consists of becomes a child of the object.
    void start(const std::function<void(QObject* client)>& function);

private:
    std::vector<std::unique_ptr<QThread>> m_threads;
    size_t m_clientCount = 0;
};
