/*
 * Builds the log text of a token; the access token is a secret, so its size stands in.
 */
#include "PushToken.h"

#include "ToStringHelper.h"

QString PushToken::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_accessToken.size()", m_accessToken.size())
        .append("m_expiresAt.toString()", m_expiresAt.toString())
        .toString();
}
