/*
 * Passes on the samples of a shared worker, which starts only after the connection is made, so the
 * first sample isn't missed.
 */
#include "CpuUseInfoMonitor.h"

#include "CpuUseInfoWorker.h"

using system_info_kit_impl::CpuUseInfoWorker;

CpuUseInfoMonitor::CpuUseInfoMonitor(QObject* parent)
    : QObject(parent), m_worker(CpuUseInfoWorker::global()) {
    connect(m_worker.get(), &CpuUseInfoWorker::cpuUseInfoChanged, this, &CpuUseInfoMonitor::setInfo);
    m_worker->start();
}

void CpuUseInfoMonitor::setInfo(const CpuUseInfo& info) {
    // Stored before the signal, so slots read the new sample.
    m_info = info;
    Q_EMIT changed();
}
