#include "UserPushNotificationOptions.h"

#include "ReadErrorLog.h"
#include "RecordLayout.h"

namespace {

using Layout = wire::RecordLayout<
    UserPushNotificationOptions,
    wire::Field<wire::Bool, &UserPushNotificationOptions::isPushNotificationsEnabled>,
    wire::Field<wire::Int8Set, &UserPushNotificationOptions::presenceStatusesWithPushEnabled>>;

} // namespace

QByteArray UserPushNotificationOptions::toByteArray() const {
    return Layout::toArgs(*this).data();
}

UserPushNotificationOptions UserPushNotificationOptions::fromByteArray(const QByteArray& bytes) {
    UserPushNotificationOptions options;
    if (bytes.isEmpty())
        return options;
    const QString errorText = Layout::fromByteArray(bytes, &options);
    if (!errorText.isEmpty())
        ReadErrorLog::critical<UserPushNotificationOptions>(errorText);
    return options;
}

QString UserPushNotificationOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isPushNotificationsEnabled", m_isPushNotificationsEnabled)
        .append("m_presenceStatusesWithPushEnabled", m_presenceStatusesWithPushEnabled)
        .toString();
}
