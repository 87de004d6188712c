#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QDeadlineTimer>

class PushToken;

namespace push_notification_sender_impl {

// The access token for one push service, as good as the server could get it.
class CurrentPushToken {
public:
    explicit CurrentPushToken(const char* serviceName) : m_serviceName(serviceName) {}

    // Empty when there is none. That is logged once, not for every phone.
    QByteArray accessToken();
    bool isTimeToRefresh(const QDateTime& now = QDateTime::currentDateTimeUtc()) const;

    // Does nothing when that would leave less than there is.
    void renew(const PushToken& pushToken);
    void clear();

private:
    const char* const m_serviceName;
    QByteArray m_accessToken;
    QDeadlineTimer m_expiry; // goes on evenly when the system's time is set
    QDateTime m_expiresAt;   // comes also when the machine was suspended
    bool m_isMissingLogged = false;
};

} // namespace push_notification_sender_impl
