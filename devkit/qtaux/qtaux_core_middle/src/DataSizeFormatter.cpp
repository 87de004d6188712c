/*
 * Divides a byte count by 1024 until it is below 1000, then fills it up with decimals from the
 * last remainder, so that the number has at most three digits.
 */
#include "DataSizeFormatter.h"

#include <QDebug>

using namespace Qt::StringLiterals;

QString DataSizeFormatter::format(qint64 dataSize) {
    if (dataSize < 0) {
        qCritical() << "Invalid dataSize:" << dataSize;
        dataSize = 0;
    }

    int unit = 0;
    int remainder = 0;
    // The limit is 1000 and not 1024, or four digits could remain: 1000 becomes 0 with remainder
    // 1000, "0.97KB".
    while (dataSize >= 1000) {
        remainder = static_cast<int>(dataSize % 1024);
        dataSize /= 1024;
        ++unit;
    }

    const QString number = QString::number(dataSize);
    if (unit == 0 || number.size() > 2)
        return number + toLengthUnit(unit);
    // One digit leaves room for two decimals, two digits for one: 1536 gives "1.50KB", 10752 gives
    // "10.5KB".
    return number + toPercentOf1024(remainder).left(4 - number.size()) + toLengthUnit(unit);
}

QString DataSizeFormatter::toPercentOf1024(int remainder) {
    return u".%1"_s.arg(remainder * 100 / 1024, 2, 10, QLatin1Char('0'));
}

QString DataSizeFormatter::toLengthUnit(int powerOf1024) {
    static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
    const bool isKnown = powerOf1024 >= 0 && powerOf1024 < static_cast<int>(std::size(units));
    return QString::fromLatin1(isKnown ? units[powerOf1024] : "?");
}
