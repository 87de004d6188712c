#pragma once

#include <QByteArrayView>
#include <QString>

// When a meeting starts and how long it takes.
class DateTimeDuration {
public:
    DateTimeDuration() = default;
    DateTimeDuration(qint64 dateTimeUtcMillis, qint64 durationMillis);

    // Two little-endian numbers without tags; the null value is no bytes at all.
    static DateTimeDuration fromByteArray(QByteArrayView bytes);
    QByteArray toByteArray() const;

    bool isNull() const { return m_isNull; }
    qint64 dateTimeUtcMillis() const { return m_dateTimeUtcMillis; }
    qint64 durationMillis() const { return m_durationMillis; }

    QString toDebugString() const;

    bool operator==(const DateTimeDuration&) const = default;

private:
    bool m_isNull = true;
    qint64 m_dateTimeUtcMillis = 0;
    qint64 m_durationMillis = 0;
};
