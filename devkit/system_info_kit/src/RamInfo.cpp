/*
 * Reads the memory of the machine and the process; if either fails, it logs this and gives null.
 */
#include "RamInfo.h"

#include "OperatingSystem.h"

using namespace system_info_kit_impl;

RamInfo RamInfo::fetch() {
    const auto machine = machineMemory();
    const auto process = processMemory();
    if (machine && process)
        return RamInfo(machine->total, machine->free, *process);
    qCritical("Cannot read the use of memory");
    return RamInfo();
}
