#pragma once

// In percent. Of the machine at most 100; of a process 100 for each processor that it keeps busy.
class CpuUseInfo {
public:
    CpuUseInfo() = default;
    CpuUseInfo(double totalCpuUse, double cpuUseByCurrentProcess, double cpuUseByMainThread)
        : m_isNull(false),
          m_totalCpuUse(totalCpuUse),
          m_cpuUseByCurrentProcess(cpuUseByCurrentProcess),
          m_cpuUseByMainThread(cpuUseByMainThread) {}

    bool isNull() const { return m_isNull; }
    double totalCpuUse() const { return m_totalCpuUse; }
    double cpuUseByCurrentProcess() const { return m_cpuUseByCurrentProcess; }
    double cpuUseByMainThread() const { return m_cpuUseByMainThread; }

private:
    bool m_isNull = true;
    double m_totalCpuUse = 0;
    double m_cpuUseByCurrentProcess = 0;
    double m_cpuUseByMainThread = 0;
};
