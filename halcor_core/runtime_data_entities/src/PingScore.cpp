#include "PingScore.h"

#include "ToStringHelper.h"

QString PingScore::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_latencyInMillis", m_latencyInMillis)
        .append("m_jitterInMillis", m_jitterInMillis)
        .toString();
}
