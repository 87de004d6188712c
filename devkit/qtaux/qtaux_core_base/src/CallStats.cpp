#include "CallStats.h"

#include <algorithm>

void CallCounter::onCallFinished(qint64 nanosecsElapsed) {
    ++m_callCount;
    m_summaryNanosecsElapsed += nanosecsElapsed;
}

void CallStats::onCallFinished(int id, qint64 nanosecsElapsed) {
    auto counter = m_counters.find(id);
    if (counter == m_counters.end())
        counter = m_counters.insert(id, CallCounter(id));
    counter->onCallFinished(nanosecsElapsed);
}

QList<CallCounter> CallStats::callCountersSortedBySummaryElapsed() const {
    QList<CallCounter> counters = m_counters.values();
    std::sort(counters.begin(), counters.end(), [](const CallCounter& left, const CallCounter& right) {
        return left.summaryNanosecsElapsed() > right.summaryNanosecsElapsed();
    });
    return counters;
}
