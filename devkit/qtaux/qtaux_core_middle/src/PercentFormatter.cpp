/*
 * Rounds to hundredths of a percent, then restores the zeros that QString::number() drops: 1 of 2
 * gives "50.00%", 1 of 8 "12.50%".
 */
#include "PercentFormatter.h"

#include <cmath>

using namespace Qt::StringLiterals;

QString PercentFormatter::format(double part, double total) {
    if (total == 0)
        return u"00.00%"_s;

    const QString percent = QString::number(std::round(part / total * 10000) / 100);
    const auto point = percent.indexOf(u'.');
    if (point < 0)
        return percent + ".00%"_L1;
    return percent + (point == percent.size() - 2 ? "0%"_L1 : "%"_L1);
}
