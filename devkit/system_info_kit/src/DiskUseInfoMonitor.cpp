/*
 * Passes on the samples of the worker for its path, connecting before the start so that the first
 * one isn't missed.
 */
#include "DiskUseInfoMonitor.h"

#include "DiskUseInfoWorker.h"

using system_info_kit_impl::DiskUseInfoWorker;

DiskUseInfoMonitor::DiskUseInfoMonitor(const QString& path, QObject* parent)
    : QObject(parent), m_worker(DiskUseInfoWorker::getOrCreateInstance(path)) {
    connect(m_worker.get(), &DiskUseInfoWorker::diskUseInfoChanged, this, &DiskUseInfoMonitor::setInfo);
    m_worker->start();
}

void DiskUseInfoMonitor::setInfo(const DiskUseInfo& info) {
    // Stored before the signal, so slots read the new sample.
    m_info = info;
    Q_EMIT changed();
}
