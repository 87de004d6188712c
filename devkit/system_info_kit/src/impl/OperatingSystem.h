#pragma once

#include <QtGlobal>

#include <chrono>
#include <optional>

// All that the kit asks the system. What can't be read is missing.
namespace system_info_kit_impl {

// Of all processors since the machine started.
struct MachineTicks {
    qint64 total = 0;
    qint64 idle = 0;
};
std::optional<MachineTicks> machineTicks();

// Of all threads since the process started.
std::chrono::microseconds processorTime();

// In bytes.
struct MachineMemory {
    qint64 total = 0;
    qint64 free = 0;
};
std::optional<MachineMemory> machineMemory();
std::optional<qint64> processMemory();

} // namespace system_info_kit_impl
