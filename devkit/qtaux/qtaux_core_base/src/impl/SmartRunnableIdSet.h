#pragma once

#include <QMutex>
#include <QSet>

// The ids of all tasks that exist and have not been asked to stop.
class SmartRunnableIdSet {
public:
    static SmartRunnableIdSet* global();

    qint64 insertNextSmartRunnableId();
    void remove(qint64 id);
    bool contains(qint64 id) const;

private:
    mutable QMutex m_mutex; // guards the other members
    QSet<qint64> m_ids;
    qint64 m_nextId = 0;
};
