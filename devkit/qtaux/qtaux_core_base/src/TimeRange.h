#pragma once

#include <QString>

// A span of time. Whether its ends belong to it is for its users to say.
class TimeRange {
public:
    TimeRange() = default;
    TimeRange(qint64 fromUtcInMillis, qint64 toUtcInMillis)
        : m_isNull(false), m_fromUtcInMillis(fromUtcInMillis), m_toUtcInMillis(toUtcInMillis) {}

    bool isNull() const { return m_isNull; }
    qint64 fromUtcInMillis() const { return m_fromUtcInMillis; }
    qint64 toUtcInMillis() const { return m_toUtcInMillis; }

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_fromUtcInMillis = 0;
    qint64 m_toUtcInMillis = 0;
};
