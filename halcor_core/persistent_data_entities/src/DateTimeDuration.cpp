#include "DateTimeDuration.h"

#include "ReadErrorLog.h"

#include <QDateTime>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace {

constexpr qsizetype NumberSize = sizeof(qint64);

}

DateTimeDuration::DateTimeDuration(qint64 dateTimeUtcMillis, qint64 durationMillis)
    : m_isNull(false), m_dateTimeUtcMillis(dateTimeUtcMillis), m_durationMillis(durationMillis) {}

DateTimeDuration DateTimeDuration::fromByteArray(QByteArrayView bytes) {
    if (bytes.isEmpty())
        return {};
    if (bytes.size() != 2 * NumberSize) {
        ReadErrorLog::critical<DateTimeDuration>("Wrong serializedForm.length()", bytes.size());
        return {};
    }
    return {qFromLittleEndian<qint64>(bytes.data()), qFromLittleEndian<qint64>(bytes.data() + NumberSize)};
}

QByteArray DateTimeDuration::toByteArray() const {
    if (m_isNull)
        return {};
    QByteArray bytes(2 * NumberSize, Qt::Uninitialized);
    qToLittleEndian(m_dateTimeUtcMillis, bytes.data());
    qToLittleEndian(m_durationMillis, bytes.data() + NumberSize);
    return bytes;
}

QString DateTimeDuration::toDebugString() const {
    if (m_isNull)
        return u"DateTimeDuration[Null]"_s;
    return u"DateTimeDuration[m_dateTimeUtcMillis=%1 (%2), m_durationMillis=%3]"_s.arg(
        QString::number(m_dateTimeUtcMillis), QDateTime::fromMSecsSinceEpoch(m_dateTimeUtcMillis).toString(),
        QString::number(m_durationMillis));
}
