/*
 * Formats milliseconds either as a UTC date or as a duration in units.
 */
#include "TimeUtil.h"

#include <QDateTime>
#include <QTimeZone>

using namespace Qt::StringLiterals;

QString TimeUtil::formatDateTime(qint64 utcMillis, const QString& pattern) {
    return QDateTime::fromMSecsSinceEpoch(utcMillis, QTimeZone::utc()).toString(pattern);
}

QString TimeUtil::formatUptime(qint64 millis) {
    struct Unit {
        quint64 millis;
        QLatin1StringView mark;
    };
    static constexpr Unit units[] = {
        {86'400'000, "d:"_L1}, {3'600'000, "h:"_L1}, {60'000, "m:"_L1}, {1'000, "s:"_L1}, {1, "z"_L1}};

    QString text;
    // Negated as unsigned, since the smallest qint64 has no positive counterpart in its own type.
    quint64 left = millis < 0 ? -quint64(millis) : quint64(millis);
    for (const Unit& unit : units) {
        const quint64 count = left / unit.millis;
        left %= unit.millis;
        // Zeros are skipped only before the first unit written: 3'600'001 gives "1h:0m:0s:1z".
        if (count > 0 || !text.isEmpty())
            text += QString::number(count) + unit.mark;
    }
    return millis < 0 ? QString(u'-' + text) : text;
}
