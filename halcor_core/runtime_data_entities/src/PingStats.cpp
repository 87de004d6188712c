#include "PingStats.h"

#include <cstdlib>

void PingStats::appendRoundTripTimeInMillis(qint16 roundTripTimeInMillis) {
    constexpr qsizetype maxCount = 64;
    m_roundTripTimesInMillis.append(roundTripTimeInMillis);
    if (const auto surplus = m_roundTripTimesInMillis.size() - maxCount; surplus > 0)
        m_roundTripTimesInMillis.remove(0, surplus);
}

PingStats PingStats::tail(qint64 count) const {
    return PingStats(
        m_roundTripTimesInMillis.last(qBound<qint64>(0, count, m_roundTripTimesInMillis.size())));
}

PingScore PingStats::pingScore() const {
    const QList<qint16>& times = m_roundTripTimesInMillis;
    if (times.isEmpty())
        return PingScore(0, 0);

    qint64 sum = times.first();
    qint64 sumOfChanges = 0;
    for (qsizetype i = 1; i < times.size(); ++i) {
        sum += times[i];
        sumOfChanges += std::abs(times[i] - times[i - 1]);
    }
    const qint64 jitter = sumOfChanges / qMax<qint64>(1, times.size() - 1);
    return PingScore(static_cast<qint16>(sum / times.size()), static_cast<qint16>(jitter));
}
