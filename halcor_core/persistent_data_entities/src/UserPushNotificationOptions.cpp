#include "UserPushNotificationOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

QByteArray UserPushNotificationOptions::toByteArray() const {
    ArgList args;
    args.appendBool(m_isPushNotificationsEnabled);
    args.appendInt8List(m_presenceStatusesWithPushEnabled.list());
    return args.data();
}

UserPushNotificationOptions UserPushNotificationOptions::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return UserPushNotificationOptions();
    ArgReader reader(bytes);
    const bool isEnabled = reader.nextBool();
    const FlatSet<qint8> statuses(reader.nextInt8List());
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return UserPushNotificationOptions();
    }
    return UserPushNotificationOptions(isEnabled, statuses);
}

QString UserPushNotificationOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isPushNotificationsEnabled", m_isPushNotificationsEnabled)
        .append("m_presenceStatusesWithPushEnabled", m_presenceStatusesWithPushEnabled)
        .toString();
}
