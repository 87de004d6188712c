/*
 * Reads the counters of the machine and of this process from the proc file system and getrusage().
 * The readers of files share scan() and give nothing unless all their numbers were found; units
 * are converted here, so callers get bytes and microseconds.
 */
#include "OperatingSystem.h"

#include <cstdio>
#include <memory>
#include <sys/resource.h>
#include <unistd.h>

namespace system_info_kit_impl {

namespace {

// Reads as many numbers as there are pointers.
template <class... Numbers>
bool scan(const char* path, const char* format, Numbers*... numbers) {
    // With a null pointer the deleter isn't called, so a file that can't be opened is never passed
    // to fclose().
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path, "re"), &std::fclose);
    // At the end of a file fscanf() gives EOF, which differs from the count too.
    return file && std::fscanf(file.get(), format, numbers...) == sizeof...(numbers);
}

std::chrono::microseconds toMicroseconds(const timeval& time) {
    return std::chrono::seconds(time.tv_sec) + std::chrono::microseconds(time.tv_usec);
}

} // namespace

std::optional<MachineTicks> machineTicks() {
    long long user, nice, system, idle, ioWait, irq, softIrq, steal;
    // The first line sums up all processors; the lines for single ones follow it and stay unread.
    if (!scan("/proc/stat", "cpu %lld %lld %lld %lld %lld %lld %lld %lld", &user, &nice, &system, &idle,
              &ioWait, &irq, &softIrq, &steal))
        return std::nullopt;
    const qint64 allIdle = idle + ioWait;
    return MachineTicks{.total = user + nice + system + irq + softIrq + steal + allIdle, .idle = allIdle};
}

std::chrono::microseconds processorTime() {
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    // Time in the kernel counts as work of the process too.
    return toMicroseconds(usage.ru_utime) + toMicroseconds(usage.ru_stime);
}

std::optional<MachineMemory> machineMemory() {
    long long total, free;
    // A space in the format also matches the line break, so this depends on the two lines coming
    // first and in this order.
    if (!scan("/proc/meminfo", "MemTotal: %lld kB MemFree: %lld kB", &total, &free))
        return std::nullopt;
    return MachineMemory{.total = total * 1024, .free = free * 1024};
}

std::optional<qint64> processMemory() {
    long long size, resident;
    if (!scan("/proc/self/statm", "%lld %lld", &size, &resident))
        return std::nullopt;
    // The file counts in pages, so 3 resident pages of 4096 bytes make 12288.
    return resident * sysconf(_SC_PAGESIZE);
}

} // namespace system_info_kit_impl
