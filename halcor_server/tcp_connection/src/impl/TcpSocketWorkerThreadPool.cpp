/*
 * Starts the threads on the first use of global() and spreads workers over them by chance, without
 * regard to their load. Clearing the list at the application's end stops each thread and waits for
 * it.
 */
#include "TcpSocketWorkerThreadPool.h"

#include <QCoreApplication>
#include <QRandomGenerator>

namespace tcp_connection_impl {

TcpSocketWorkerThreadPool* TcpSocketWorkerThreadPool::global() {
    static TcpSocketWorkerThreadPool pool;
    return &pool;
}

TcpSocketWorkerThreadPool::TcpSocketWorkerThreadPool() {
    for (int i = 0; i < QThread::idealThreadCount(); ++i)
        m_threads.push_back(std::make_unique<TcpSocketWorkerThread>());
    // Their event loops need the application object.
    qAddPostRoutine([] { global()->m_threads.clear(); });
}

TcpSocketWorkerThread* TcpSocketWorkerThreadPool::startInWorkerThread(TcpSocketWorker* worker) {
    // The upper bound is excluded, so the index stays within the list.
    const auto index = QRandomGenerator::global()->bounded(quint32(m_threads.size()));
    TcpSocketWorkerThread* const thread = m_threads[index].get();
    thread->startInThisThread(worker);
    return thread;
}

} // namespace tcp_connection_impl
