#pragma once

#include "TcpSocketWorkerThread.h"

#include <memory>

namespace tcp_connection_impl {

// One thread for each processor core, from the first client to the end of the application.
class TcpSocketWorkerThreadPool {
public:
    static TcpSocketWorkerThreadPool* global();

    // Gives the thread, picked at random.
    TcpSocketWorkerThread* startInWorkerThread(TcpSocketWorker* worker);

private:
    TcpSocketWorkerThreadPool();

    std::vector<std::unique_ptr<TcpSocketWorkerThread>> m_threads;
};

} // namespace tcp_connection_impl
