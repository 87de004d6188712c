#include "SmartRunnableIdSet.h"

SmartRunnableIdSet* SmartRunnableIdSet::global() {
    // Never destroyed: at process exit the global thread pool may still be finishing its tasks.
    static auto* const set = new SmartRunnableIdSet;
    return set;
}

qint64 SmartRunnableIdSet::insertNextSmartRunnableId() {
    const QMutexLocker locker(&m_mutex);
    m_ids.insert(m_nextId);
    return m_nextId++;
}

void SmartRunnableIdSet::remove(qint64 id) {
    const QMutexLocker locker(&m_mutex);
    m_ids.remove(id);
}

bool SmartRunnableIdSet::contains(qint64 id) const {
    const QMutexLocker locker(&m_mutex);
    return m_ids.contains(id);
}
