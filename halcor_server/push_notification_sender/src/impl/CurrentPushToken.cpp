#include "CurrentPushToken.h"

#include <QDebug>

namespace {

constexpr qint64 RefreshMarginInSec = 600;

} // namespace

namespace push_notification_sender_impl {

QByteArray CurrentPushToken::accessToken() {
    const bool isMissing = m_pushToken.accessToken().isEmpty();
    if (isMissing && !m_isMissingLogged)
        qWarning() << m_serviceName << "access token is empty, cannot send push notification";
    m_isMissingLogged = isMissing;
    return m_pushToken.accessToken();
}

bool CurrentPushToken::isTimeToRefresh() const {
    return m_pushToken.isNull() ||
           QDateTime::currentDateTimeUtc().secsTo(m_pushToken.expiresAt()) < RefreshMarginInSec;
}

void CurrentPushToken::renew(const PushToken& pushToken) {
    const bool isExpired = m_pushToken.isNull() || m_pushToken.expiresAt() <= QDateTime::currentDateTimeUtc();
    if (!pushToken.isNull() || isExpired)
        m_pushToken = pushToken;
}

} // namespace push_notification_sender_impl
