#include "WorkerThread.h"

#include "ExecutionMonitor.h"

WorkerThread::WorkerThread(const QString& name, QObject* worker, QAbstractEventDispatcher* eventDispatcher)
    : m_worker(worker) {
    setObjectName(name);
    if (eventDispatcher)
        setEventDispatcher(eventDispatcher);
    m_worker->moveToThread(this);
    connect(this, &QThread::finished, m_worker, &QObject::deleteLater);
    start();
}

WorkerThread::~WorkerThread() {
    QMetaObject::invokeMethod(m_worker, [this] { quit(); }); // behind everything else
    wait();
}

void WorkerThread::run() {
    if (ExecutionMonitor::execute([this] { QThread::run(); }) != 0)
        qFatal("Nobody is left to work on %s.", qPrintable(objectName())); // and everybody would wait
}
