/*
 * Samples how busy the machine and this process are, on a thread of its own that sends each result
 * by signal. Both figures compare two readings, so a fetch stores its reading for the next one to
 * subtract. After the start, these stored readings belong to the sampling thread alone and need no
 * lock.
 */
#include "CpuUseInfoWorker.h"

using namespace Qt::StringLiterals;

namespace system_info_kit_impl {

std::shared_ptr<CpuUseInfoWorker> CpuUseInfoWorker::global() {
    static std::weak_ptr<CpuUseInfoWorker> current;
    std::shared_ptr<CpuUseInfoWorker> worker = current.lock();
    if (!worker) {
        // The constructor is private, so std::make_shared() could not reach it.
        worker.reset(new CpuUseInfoWorker);
        // Held weakly, so that the worker ends with its last holder and a later call makes a new
        // one.
        current = worker;
    }
    return worker;
}

CpuUseInfoWorker::CpuUseInfoWorker()
    : m_thread(u"CpuUseInfoWorker"_s, [this] { Q_EMIT cpuUseInfoChanged(fetch()); }) {}

double CpuUseInfoWorker::machineUse(const MachineTicks& previous, const MachineTicks& now) {
    const qint64 total = now.total - previous.total;
    const qint64 idle = now.idle - previous.idle;
    // When idle time falls by 1 while 10 ticks pass, the formula gives 110, hence the bounds.
    // Without progress in the total there is nothing to divide by.
    return total > 0 ? qBound(0.0, (1 - double(idle) / double(total)) * 100, 100.0) : 0;
}

CpuUseInfo CpuUseInfoWorker::fetch() {
    const double machineUse = fetchMachineUse();
    return CpuUseInfo(machineUse, fetchProcessUse(), 0);
}

double CpuUseInfoWorker::fetchMachineUse() {
    const auto ticks = machineTicks();
    if (!ticks) {
        qCritical("Cannot read the use of the processors");
        return 0;
    }
    return machineUse(std::exchange(m_previousTicks, *ticks), *ticks);
}

double CpuUseInfoWorker::fetchProcessUse() {
    const auto now = std::chrono::steady_clock::now();
    const auto time = processorTime();
    const std::chrono::duration<double> elapsed = now - std::exchange(m_previousTime, now);
    const std::chrono::duration<double> worked = time - std::exchange(m_previousProcessorTime, time);
    // One thread that works all the time makes 100, so several threads can exceed that.
    return worked / elapsed * 100;
}

} // namespace system_info_kit_impl
