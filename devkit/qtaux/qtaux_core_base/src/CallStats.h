#pragma once

#include <QHash>
#include <QList>

// How often something was called and how long that took in all.
class CallCounter {
public:
    explicit CallCounter(int id = 0) : m_id(id) {}

    int id() const { return m_id; }
    qint64 callCount() const { return m_callCount; }
    qint64 summaryNanosecsElapsed() const { return m_summaryNanosecsElapsed; }
    qint64 summaryMillisecsElapsed() const { return m_summaryNanosecsElapsed / 1'000'000; }

    void onCallFinished(qint64 nanosecsElapsed);

private:
    int m_id;
    qint64 m_callCount = 0;
    qint64 m_summaryNanosecsElapsed = 0;
};

class CallStats {
public:
    void onCallFinished(int id, qint64 nanosecsElapsed);
    void clear() { m_counters.clear(); }

    // The one that took most time in all first.
    QList<CallCounter> callCountersSortedBySummaryElapsed() const;

private:
    QHash<int, CallCounter> m_counters;
};
