#pragma once

#include <QString>

class TimeUtil {
public:
    // In UTC and with English names; the pattern is one of QDateTime::toString().
    static QString formatDateTime(qint64 utcMillis, const QString& pattern);
    // "1d:1h:1m:1s:1z", from the largest unit that is not zero down to the milliseconds; empty for 0.
    static QString formatUptime(qint64 millis);
};
