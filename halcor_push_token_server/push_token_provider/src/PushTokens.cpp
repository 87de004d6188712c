/*
 * Writes both tokens and their joint null state as one log text, without the secrets.
 */
#include "PushTokens.h"

#include "ToStringHelper.h"

QString PushTokens::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("isNull()", isNull())
        .append("m_apnsPushToken.toString()", m_apnsPushToken)
        .append("m_fcmPushToken.toString()", m_fcmPushToken)
        .toString();
}
