/*
 * Prints both ends in UTC to the second, so milliseconds do not show.
 */
#include "TimeRange.h"

#include "TimeUtil.h"

using namespace Qt::StringLiterals;

QString TimeRange::toString() const {
    const QString pattern = u"MMM d, yyyy HH:mm:ss"_s;
    return QString(TimeUtil::formatDateTime(m_fromUtcInMillis, pattern) + " - "_L1 +
                   TimeUtil::formatDateTime(m_toUtcInMillis, pattern));
}
