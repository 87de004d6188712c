#pragma once

#include "CpuUseInfo.h"
#include "OperatingSystem.h"
#include "SamplingThread.h"

#include <memory>

namespace system_info_kit_impl {

// Measures for all monitors of the process, as long as one of them holds it.
class CpuUseInfoWorker : public QObject {
    Q_OBJECT

public:
    static std::shared_ptr<CpuUseInfoWorker> global();

    // Connect to the signal first.
    void start() { m_thread.start(); }

    // The time waiting for disks counts as idle, and the system may take some of it back.
    static double machineUse(const MachineTicks& previous, const MachineTicks& now);

Q_SIGNALS:
    void cpuUseInfoChanged(const CpuUseInfo& info);

private:
    CpuUseInfoWorker();

    CpuUseInfo fetch();
    double fetchMachineUse();
    double fetchProcessUse();

    // The first sample tells of all the time since the machine started.
    MachineTicks m_previousTicks;
    std::chrono::microseconds m_previousProcessorTime{0};
    std::chrono::steady_clock::time_point m_previousTime;
    SamplingThread m_thread; // the last member, so that it ends first
};

} // namespace system_info_kit_impl
