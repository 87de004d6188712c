/*
 * Keeps an access token with two measures of its end, a monotonic deadline and a wall-clock time,
 * and reports that a refresh is due once either has less than ten minutes left.
 */
#include "CurrentPushToken.h"

#include "PushToken.h"

#include <QDebug>

namespace {

constexpr qint64 RefreshMarginInMillis = 600'000;

} // namespace

namespace push_notification_sender_impl {

QByteArray CurrentPushToken::accessToken() {
    const bool isMissing = m_accessToken.isEmpty();
    if (isMissing && !m_isMissingLogged)
        qWarning() << m_serviceName << "access token is empty, cannot send push notification";
    // Reset once there is a token, so that the next loss is logged again.
    m_isMissingLogged = isMissing;
    return m_accessToken;
}

// Before the first renew() and after clear() both times left are 0, so a refresh is due. A token
// valid for 60 minutes is due after 50.
bool CurrentPushToken::isTimeToRefresh(const QDateTime& now) const {
    return m_expiry.remainingTime() < RefreshMarginInMillis ||
           now.msecsTo(m_expiresAt) < RefreshMarginInMillis;
}

void CurrentPushToken::renew(const PushToken& pushToken) {
    if (pushToken.isNull() && !m_expiry.hasExpired())
        return;
    m_accessToken = pushToken.accessToken();
    m_expiresAt = pushToken.expiresAt();
    // A negative time would mean that it never expires.
    m_expiry.setRemainingTime(std::max<qint64>(0, QDateTime::currentDateTimeUtc().msecsTo(m_expiresAt)));
}

void CurrentPushToken::clear() {
    m_accessToken.clear();
    m_expiry = QDeadlineTimer();
    m_expiresAt = QDateTime();
}

} // namespace push_notification_sender_impl
