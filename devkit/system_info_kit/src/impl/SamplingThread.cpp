#include "SamplingThread.h"

#include "ExecutionMonitor.h"

#include <QElapsedTimer>

namespace system_info_kit_impl {

namespace {

// A walk over a million files must not keep the disk busy for good.
int restAfter(qint64 sampleMillis) {
    return int(qMax<qint64>(1000, 20 * sampleMillis));
}

} // namespace

SamplingThread::SamplingThread(const QString& name, const std::function<void()>& takeSample)
    : m_takeSample(takeSample) {
    setObjectName(name);
}

SamplingThread::~SamplingThread() {
    requestInterruption();
    m_end.release();
    wait();
}

void SamplingThread::run() {
    ExecutionMonitor::execute([this] {
        QElapsedTimer timer;
        timer.start();
        m_takeSample();
        setPriority(IdlePriority); // only for the first sample somebody may be waiting
        while (!m_end.tryAcquire(1, restAfter(timer.elapsed()))) {
            timer.start();
            m_takeSample();
        }
    });
}

} // namespace system_info_kit_impl
