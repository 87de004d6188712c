/*
 * A task may run while its id is in the global SmartRunnableIdSet: the constructor inserts it, and
 * requestInterruption() or the destructor removes it.
 */
#include "SmartRunnable.h"

#include "SmartRunnableIdSet.h"

#include <ExecutionMonitor.h>

SmartRunnable::SmartRunnable() : m_id(SmartRunnableIdSet::global()->insertNextSmartRunnableId()) {}

SmartRunnable::~SmartRunnable() {
    SmartRunnableIdSet::global()->remove(m_id);
}

void SmartRunnable::run() {
    // A task interrupted while still queued never begins its work.
    if (!isInterruptionRequested())
        ExecutionMonitor::execute([this] { runMonitored(); });
}

void SmartRunnable::requestInterruption(qint64 smartRunnableId) {
    SmartRunnableIdSet::global()->remove(smartRunnableId);
}

bool SmartRunnable::isInterruptionRequested() const {
    return !SmartRunnableIdSet::global()->contains(m_id);
}
