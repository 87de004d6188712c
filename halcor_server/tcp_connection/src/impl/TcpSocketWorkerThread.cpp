/*
 * Collects the main thread's messages in a batch and hands it to the worker thread as one queued
 * call. The first send() into an empty batch schedules the flush, and deliver() then runs on the
 * worker thread, in the order of sending.
 */
#include "TcpSocketWorkerThread.h"

#include "EpollEventDispatcher.h"
#include "ExecutionMonitor.h"

using namespace Qt::StringLiterals;

namespace tcp_connection_impl {

TcpSocketWorkerThread::TcpSocketWorkerThread() {
    setObjectName("TcpSocketWorkerThread-"_L1 + QString::number(quintptr(this), 16));
    setEventDispatcher(new EpollEventDispatcher);
    start();
}

TcpSocketWorkerThread::~TcpSocketWorkerThread() {
    quit();
    wait();
}

void TcpSocketWorkerThread::startInThisThread(TcpSocketWorker* worker) {
    worker->moveToThread(this);
    // Queued, as the worker now belongs to this thread: m_shared is read there, after run() has
    // set it.
    QMetaObject::invokeMethod(worker, [this, worker] { worker->init(m_shared); });
}

void TcpSocketWorkerThread::send(TcpSocketWorker* worker, const Message& message, const Ticket& ticket) {
    if (m_batch.deliveries.empty())
        QMetaObject::invokeMethod(this, &TcpSocketWorkerThread::flush, Qt::QueuedConnection);
    // Only the last message is compared: A to three clients, then B to one, gives two messages and
    // the indexes 0, 0, 0, 1.
    if (m_batch.messages.empty() || m_batch.messages.back().message != message)
        m_batch.messages.push_back({message, ticket});
    m_batch.deliveries.push_back({worker, m_batch.messages.size() - 1});
}

void TcpSocketWorkerThread::flush() {
    if (m_batch.deliveries.empty())
        return;
    // Every worker named here is still alive when the call arrives: connections flush before
    // they schedule their worker's end.
    TcpSocketWorker* const context = m_batch.deliveries.front().worker;
    QMetaObject::invokeMethod(context, [batch = std::exchange(m_batch, Batch())] { deliver(batch); });
}

void TcpSocketWorkerThread::run() {
    ExecutionMonitor::execute([this] {
        // Made here so that its timers belong to this thread; it lives until the event loop ends.
        TcpSocketWorker::Shared shared;
        m_shared = &shared;
        QThread::run();
    });
}

void TcpSocketWorkerThread::deliver(const Batch& batch) {
    for (const Delivery& delivery : batch.deliveries) {
        const Sent& sent = batch.messages[delivery.messageIndex];
        delivery.worker->send(*sent.message, sent.ticket);
    }
    // A second pass, so that all of a client's messages are written before its socket is flushed.
    for (const Delivery& delivery : batch.deliveries)
        delivery.worker->flush();
}

} // namespace tcp_connection_impl
