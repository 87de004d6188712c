/*
 * Holds one reading of the memory, which doesn't change by itself; fetch() makes a new one.
 */
#pragma once

#include <QtGlobal>

// In bytes.
class RamInfo {
public:
    // Null, with all amounts 0, so ask isNull() before taking a 0 for a reading.
    RamInfo() = default;
    RamInfo(qint64 totalRam, qint64 freeRam, qint64 ramUsedByCurrentProcess)
        : m_isNull(false),
          m_totalRam(totalRam),
          m_freeRam(freeRam),
          m_ramUsedByCurrentProcess(ramUsedByCurrentProcess) {}

    // As it is now; null when the system doesn't tell.
    static RamInfo fetch();

    bool isNull() const { return m_isNull; }
    qint64 totalRam() const { return m_totalRam; }
    qint64 freeRam() const { return m_freeRam; }
    qint64 ramUsedByCurrentProcess() const { return m_ramUsedByCurrentProcess; }

private:
    // Only the constructor that takes amounts clears this.
    bool m_isNull = true;
    qint64 m_totalRam = 0;
    qint64 m_freeRam = 0;
    qint64 m_ramUsedByCurrentProcess = 0;
};
