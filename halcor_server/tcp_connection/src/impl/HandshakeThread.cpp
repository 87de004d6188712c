/*
 * Moves a worker to its own thread and posts each descriptor to it, so its sockets are created and
 * served there.
 */
#include "HandshakeThread.h"

#include "ExecutionMonitor.h"
#include "HandshakeWorker.h"

using namespace Qt::StringLiterals;

HandshakeThread::HandshakeThread(std::unique_ptr<HandshakeWorker> worker) : m_worker(worker.release()) {
    setObjectName("HandshakeThread"_L1);
    m_worker->moveToThread(this);
    // Qt still carries out this deletion as the thread finishes, so the worker's children go there
    // too.
    connect(this, &QThread::finished, m_worker, &QObject::deleteLater);
    start();
}

HandshakeThread::~HandshakeThread() {
    // Behind the last descriptor, which only the worker can close.
    QMetaObject::invokeMethod(m_worker, [this] { quit(); });
    wait();
}

void HandshakeThread::accept(qintptr socketDescriptor) {
    QMetaObject::invokeMethod(m_worker,
                              [worker = m_worker, socketDescriptor] { worker->accept(socketDescriptor); });
}

void HandshakeThread::run() {
    ExecutionMonitor::execute([this] { QThread::run(); });
}
