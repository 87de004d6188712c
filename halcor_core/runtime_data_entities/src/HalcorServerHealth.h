/*
 * Carries one set of measurements of the server: uptime, disk, RAM, CPU load and network traffic.
 * A sample is either default-constructed, and then null with zeros throughout, or filled
 * completely by the long constructor. There are no setters, so a newer measurement means a new
 * object.
 */
#pragma once

#include <QString>

// One sample of how the server and its host are doing.
class HalcorServerHealth {
public:
    // Leaves the sample null, with the initial values given at the members.
    HalcorServerHealth() = default;
    // All values are required and none is checked; a value that could not be measured has to be
    // passed as a number the reader recognizes, such as -1 for the free disk space.
    HalcorServerHealth(qint64 serverUptimeInMillis, qint64 samplingTimestampInMillis,
                       qint64 totalDiskSpaceInBytes, qint64 freeDiskSpaceInBytes,
                       qint64 diskSpaceUsedByDatabaseInBytes, qint64 diskSpaceUsedByAttachmentsInBytes,
                       qint64 totalRamInBytes, qint64 freeRamInBytes, qint64 ramUsedByCurrentProcessInBytes,
                       double totalCpuUsageInPercents, double cpuUsageByCurrentProcessInPercents,
                       double cpuUsageByMainThreadInPercents, qint32 tcpDataInputInBytesPerSecond,
                       qint32 tcpDataOutputInBytesPerSecond, qint32 udpDataInputInBytesPerSecond,
                       qint32 udpDataOutputInBytesPerSecond);

    // Ask this before using the values, since 0 is also a possible measurement, for example for
    // traffic on an idle server.
    bool isNull() const { return m_isNull; }
    qint64 serverUptimeInMillis() const { return m_serverUptimeInMillis; }
    qint64 samplingTimestampInMillis() const { return m_samplingTimestampInMillis; }
    qint64 totalDiskSpaceInBytes() const { return m_totalDiskSpaceInBytes; }
    // Check for -1 before calculating: with a total of 1000, subtracting it would give 1001 bytes
    // in use.
    qint64 freeDiskSpaceInBytes() const { return m_freeDiskSpaceInBytes; } // -1 when unknown
    qint64 diskSpaceUsedByDatabaseInBytes() const { return m_diskSpaceUsedByDatabaseInBytes; }
    qint64 diskSpaceUsedByAttachmentsInBytes() const { return m_diskSpaceUsedByAttachmentsInBytes; }
    qint64 totalRamInBytes() const { return m_totalRamInBytes; }
    qint64 freeRamInBytes() const { return m_freeRamInBytes; }
    qint64 ramUsedByCurrentProcessInBytes() const { return m_ramUsedByCurrentProcessInBytes; }
    double totalCpuUsageInPercents() const { return m_totalCpuUsageInPercents; }
    double cpuUsageByCurrentProcessInPercents() const { return m_cpuUsageByCurrentProcessInPercents; }
    double cpuUsageByMainThreadInPercents() const { return m_cpuUsageByMainThreadInPercents; }
    // The four rates are 32-bit, unlike the sizes above, and can hold at most 2147483647 bytes per
    // second, about 2.1 GB.
    qint32 tcpDataInputInBytesPerSecond() const { return m_tcpDataInputInBytesPerSecond; }
    qint32 tcpDataOutputInBytesPerSecond() const { return m_tcpDataOutputInBytesPerSecond; }
    qint32 udpDataInputInBytesPerSecond() const { return m_udpDataInputInBytesPerSecond; }
    qint32 udpDataOutputInBytesPerSecond() const { return m_udpDataOutputInBytesPerSecond; }

    QString toString() const;

private:
    // Becomes false only in the long constructor.
    bool m_isNull = true;
    qint64 m_serverUptimeInMillis = 0;
    qint64 m_samplingTimestampInMillis = 0;
    qint64 m_totalDiskSpaceInBytes = 0;
    qint64 m_freeDiskSpaceInBytes = 0;
    qint64 m_diskSpaceUsedByDatabaseInBytes = 0;
    qint64 m_diskSpaceUsedByAttachmentsInBytes = 0;
    qint64 m_totalRamInBytes = 0;
    qint64 m_freeRamInBytes = 0;
    qint64 m_ramUsedByCurrentProcessInBytes = 0;
    double m_totalCpuUsageInPercents = 0;
    double m_cpuUsageByCurrentProcessInPercents = 0;
    double m_cpuUsageByMainThreadInPercents = 0;
    qint32 m_tcpDataInputInBytesPerSecond = 0;
    qint32 m_tcpDataOutputInBytesPerSecond = 0;
    qint32 m_udpDataInputInBytesPerSecond = 0;
    qint32 m_udpDataOutputInBytesPerSecond = 0;
};
