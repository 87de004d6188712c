/*
 * Writes a server health sample as sixteen arguments and reads them back through an ArgReader. The
 * arguments are told apart by position alone, so both methods must keep the same order and types.
 * The reader is asked about errors once, after the last value, and the output is assigned only if
 * there were none.
 */
#include "ServerHealthSerializer.h"

#include "ArgReader.h"

namespace client_server_protocol {

QByteArray ServerHealthSerializer::toByteArray(const HalcorServerHealth& health) {
    ArgList args;
    args.appendInt64(health.serverUptimeInMillis());
    args.appendInt64(health.samplingTimestampInMillis());
    args.appendInt64(health.totalDiskSpaceInBytes());
    args.appendInt64(health.diskSpaceUsedByDatabaseInBytes());
    args.appendInt64(health.diskSpaceUsedByAttachmentsInBytes());
    args.appendInt64(health.totalRamInBytes());
    args.appendInt64(health.freeRamInBytes());
    args.appendInt64(health.ramUsedByCurrentProcessInBytes());
    args.appendDouble(health.totalCpuUsageInPercents());
    args.appendDouble(health.cpuUsageByCurrentProcessInPercents());
    args.appendDouble(health.cpuUsageByMainThreadInPercents());
    args.appendInt32(health.tcpDataInputInBytesPerSecond());
    args.appendInt32(health.tcpDataOutputInBytesPerSecond());
    args.appendInt32(health.udpDataInputInBytesPerSecond());
    args.appendInt32(health.udpDataOutputInBytesPerSecond());
    // Comes last, away from the other disk values, so that the fifteen arguments before it keep
    // their positions for peers that don't know it. A further value would have to go behind it for
    // the same reason.
    args.appendInt64(health.freeDiskSpaceInBytes());
    return args.data();
}

bool ServerHealthSerializer::fromByteArray(const QByteArray& bytes, HalcorServerHealth* health) {
    // No bytes stand for a default-constructed sample and count as success.
    if (bytes.isEmpty()) {
        *health = HalcorServerHealth();
        return true;
    }
    // Each call moves on by one argument, so these lines can't be reordered. They are separate
    // statements because C++ doesn't fix the order in which the arguments of one constructor call
    // are evaluated.
    ArgReader reader(bytes);
    const qint64 serverUptime = reader.nextInt64();
    const qint64 samplingTimestamp = reader.nextInt64();
    const qint64 totalDiskSpace = reader.nextInt64();
    const qint64 databaseDiskSpace = reader.nextInt64();
    const qint64 attachmentsDiskSpace = reader.nextInt64();
    const qint64 totalRam = reader.nextInt64();
    const qint64 freeRam = reader.nextInt64();
    const qint64 processRam = reader.nextInt64();
    const double totalCpu = reader.nextDouble();
    const double processCpu = reader.nextDouble();
    const double mainThreadCpu = reader.nextDouble();
    const qint32 tcpInput = reader.nextInt32();
    const qint32 tcpOutput = reader.nextInt32();
    const qint32 udpInput = reader.nextInt32();
    const qint32 udpOutput = reader.nextInt32();
    // Younger than the rest, so older peers leave it out.
    const qint64 freeDiskSpace = reader.hasNext() ? reader.nextInt64() : -1;
    // With fifteen arguments, freeDiskSpace is -1 and no sixteenth read was tried, so its absence
    // is no error. The constructor below takes it fourth, although it is last in the bytes.
    if (reader.hasError())
        return false;
    *health =
        HalcorServerHealth(serverUptime, samplingTimestamp, totalDiskSpace, freeDiskSpace, databaseDiskSpace,
                           attachmentsDiskSpace, totalRam, freeRam, processRam, totalCpu, processCpu,
                           mainThreadCpu, tcpInput, tcpOutput, udpInput, udpOutput);
    return true;
}

} // namespace client_server_protocol
