/*
 * Fills a health sample and turns it into debug text. The constructor copies its arguments
 * unchecked and marks the sample as not null; toString() then prints the null flag and the
 * measured values in the order of the fields. A new measurement has to be added to the parameters,
 * the initializers and the text here, and to the class declaration.
 */
#include "HalcorServerHealth.h"

#include "ToStringHelper.h"

// Nine qint64, three double and four qint32 values follow one another, so the compiler does not
// notice two swapped arguments of the same type. Callers must keep to the exact order, for example
// total before free for both disk and RAM. The initializers follow the declaration order of the
// members, which is the order in which C++ runs them.
HalcorServerHealth::HalcorServerHealth(
    qint64 serverUptimeInMillis, qint64 samplingTimestampInMillis, qint64 totalDiskSpaceInBytes,
    qint64 freeDiskSpaceInBytes, qint64 diskSpaceUsedByDatabaseInBytes,
    qint64 diskSpaceUsedByAttachmentsInBytes, qint64 totalRamInBytes, qint64 freeRamInBytes,
    qint64 ramUsedByCurrentProcessInBytes, double totalCpuUsageInPercents,
    double cpuUsageByCurrentProcessInPercents, double cpuUsageByMainThreadInPercents,
    qint32 tcpDataInputInBytesPerSecond, qint32 tcpDataOutputInBytesPerSecond,
    qint32 udpDataInputInBytesPerSecond, qint32 udpDataOutputInBytesPerSecond)
    : m_isNull(false),
      m_serverUptimeInMillis(serverUptimeInMillis),
      m_samplingTimestampInMillis(samplingTimestampInMillis),
      m_totalDiskSpaceInBytes(totalDiskSpaceInBytes),
      m_freeDiskSpaceInBytes(freeDiskSpaceInBytes),
      m_diskSpaceUsedByDatabaseInBytes(diskSpaceUsedByDatabaseInBytes),
      m_diskSpaceUsedByAttachmentsInBytes(diskSpaceUsedByAttachmentsInBytes),
      m_totalRamInBytes(totalRamInBytes),
      m_freeRamInBytes(freeRamInBytes),
      m_ramUsedByCurrentProcessInBytes(ramUsedByCurrentProcessInBytes),
      m_totalCpuUsageInPercents(totalCpuUsageInPercents),
      m_cpuUsageByCurrentProcessInPercents(cpuUsageByCurrentProcessInPercents),
      m_cpuUsageByMainThreadInPercents(cpuUsageByMainThreadInPercents),
      m_tcpDataInputInBytesPerSecond(tcpDataInputInBytesPerSecond),
      m_tcpDataOutputInBytesPerSecond(tcpDataOutputInBytesPerSecond),
      m_udpDataInputInBytesPerSecond(udpDataInputInBytesPerSecond),
      m_udpDataOutputInBytesPerSecond(udpDataOutputInBytesPerSecond) {}

// The null flag is printed because a default sample otherwise looks like a real one whose values
// are all 0.
QString HalcorServerHealth::toString() const {
    // Q_FUNC_INFO expands to the signature of the enclosing function, so this call has to stay
    // directly inside toString().
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_serverUptimeInMillis", m_serverUptimeInMillis)
        .append("m_samplingTimestampInMillis", m_samplingTimestampInMillis)
        .append("m_totalDiskSpaceInBytes", m_totalDiskSpaceInBytes)
        .append("m_freeDiskSpaceInBytes", m_freeDiskSpaceInBytes)
        .append("m_diskSpaceUsedByDatabaseInBytes", m_diskSpaceUsedByDatabaseInBytes)
        .append("m_diskSpaceUsedByAttachmentsInBytes", m_diskSpaceUsedByAttachmentsInBytes)
        .append("m_totalRamInBytes", m_totalRamInBytes)
        .append("m_freeRamInBytes", m_freeRamInBytes)
        .append("m_ramUsedByCurrentProcessInBytes", m_ramUsedByCurrentProcessInBytes)
        .append("m_totalCpuUsageInPercents", m_totalCpuUsageInPercents)
        .append("m_cpuUsageByCurrentProcessInPercents", m_cpuUsageByCurrentProcessInPercents)
        .append("m_cpuUsageByMainThreadInPercents", m_cpuUsageByMainThreadInPercents)
        .append("m_tcpDataInputInBytesPerSecond", m_tcpDataInputInBytesPerSecond)
        .append("m_tcpDataOutputInBytesPerSecond", m_tcpDataOutputInBytesPerSecond)
        .append("m_udpDataInputInBytesPerSecond", m_udpDataInputInBytesPerSecond)
        .append("m_udpDataOutputInBytesPerSecond", m_udpDataOutputInBytesPerSecond)
        .toString();
}
