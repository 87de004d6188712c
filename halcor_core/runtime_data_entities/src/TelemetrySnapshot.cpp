#include "TelemetrySnapshot.h"

#include "ArgMap.h"
#include "ReadErrorLog.h"
#include "ToStringHelper.h"

namespace {

constexpr qint16 tcpConnectionCountKey = 0;

} // namespace

TelemetrySnapshot TelemetrySnapshot::fromByteArray(const QByteArray& bytes) {
    TelemetrySnapshot snapshot;
    ArgMap map;
    if (ArgMap::fromByteArray(bytes, &map))
        snapshot.m_tcpConnectionCount = map.getInt32(tcpConnectionCountKey, 0);
    else
        ReadErrorLog::critical<TelemetrySnapshot>("Wrong serializedTelemetrySnapshot format");
    return snapshot;
}

QByteArray TelemetrySnapshot::toByteArray() const {
    ArgMap map;
    map.insertInt32(tcpConnectionCountKey, m_tcpConnectionCount);
    return map.toByteArray();
}

QString TelemetrySnapshot::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_tcpConnectionCount", m_tcpConnectionCount)
        .toString();
}
