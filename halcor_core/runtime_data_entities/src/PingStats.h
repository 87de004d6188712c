#pragma once

#include "PingScore.h"

#include <QList>

// The latest round-trip times of one user session, oldest first.
class PingStats {
public:
    PingStats() = default;
    explicit PingStats(const QList<qint16>& roundTripTimesInMillis)
        : m_roundTripTimesInMillis(roundTripTimesInMillis) {}

    void appendRoundTripTimeInMillis(qint16 roundTripTimeInMillis);
    void clear() { m_roundTripTimesInMillis.clear(); }

    PingStats tail(qint64 count) const;
    PingScore pingScore() const;
    const QList<qint16>& roundTripTimesInMillis() const { return m_roundTripTimesInMillis; }

private:
    QList<qint16> m_roundTripTimesInMillis;
};
