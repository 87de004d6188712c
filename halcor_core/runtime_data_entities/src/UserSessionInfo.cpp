#include "UserSessionInfo.h"

#include "IpV4Address.h"
#include "ToStringHelper.h"

QString UserSessionInfo::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_userSessionIdHash", m_userSessionIdHash)
        .append("m_userSessionCreatedUtcInMillis", m_userSessionCreatedUtcInMillis)
        .append("m_clientIpV4Address", IpV4Address::toDotSeparatedString(m_clientIpV4Address))
        .append("m_clientType", m_clientType)
        .toString();
}
