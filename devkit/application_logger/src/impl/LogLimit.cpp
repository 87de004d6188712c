#include "LogLimit.h"

std::optional<int> LogLimit::admit(const QMessageLogContext& context) {
    const Place place = context.file ? Place{context.file, nullptr, context.line}
                                     : Place{context.function, context.category, 0};
    const QMutexLocker locker(&m_mutex);
    if (m_allowance.take(place))
        return m_leftOutCounts.take(place);
    ++m_leftOutCounts[place];
    return std::nullopt;
}
