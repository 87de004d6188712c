#pragma once

#include <QString>

class PingScore {
public:
    PingScore(qint16 latencyInMillis, qint16 jitterInMillis)
        : m_latencyInMillis(latencyInMillis), m_jitterInMillis(jitterInMillis) {}

    qint16 latencyInMillis() const { return m_latencyInMillis; }
    qint16 jitterInMillis() const { return m_jitterInMillis; }

    QString toString() const;

private:
    qint16 m_latencyInMillis;
    qint16 m_jitterInMillis;
};
