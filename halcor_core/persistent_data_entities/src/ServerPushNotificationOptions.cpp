#include "ServerPushNotificationOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

ServerPushNotificationOptions::ServerPushNotificationOptions(
    bool isPushNotificationsEnabledForAndroid, bool isPushNotificationsEnabledForIOS,
    bool isUseCustomPushOptionsForAndroid, bool isUseCustomPushOptionsForIOS,
    const CustomPushOptionsForAndroid& customPushOptionsForAndroid,
    const CustomPushOptionsForIOS& customPushOptionsForIOS)
    : m_isNull(false),
      m_isPushNotificationsEnabledForAndroid(isPushNotificationsEnabledForAndroid),
      m_isPushNotificationsEnabledForIOS(isPushNotificationsEnabledForIOS),
      m_isUseCustomPushOptionsForAndroid(isUseCustomPushOptionsForAndroid),
      m_isUseCustomPushOptionsForIOS(isUseCustomPushOptionsForIOS),
      m_customPushOptionsForAndroid(customPushOptionsForAndroid),
      m_customPushOptionsForIOS(customPushOptionsForIOS) {}

const ServerPushNotificationOptions& ServerPushNotificationOptions::defaultValue() {
    static const ServerPushNotificationOptions options(true, true, false, false, {}, {});
    return options;
}

bool ServerPushNotificationOptions::isPushNotificationsEnabledForAndroidOrIOS() const {
    return m_isPushNotificationsEnabledForAndroid || m_isPushNotificationsEnabledForIOS;
}

FirebaseOptions ServerPushNotificationOptions::toFirebaseOptions() const {
    if (!m_isUseCustomPushOptionsForAndroid)
        return {};
    return FirebaseOptions(m_customPushOptionsForAndroid.projectId(),
                           m_customPushOptionsForAndroid.applicationId(),
                           m_customPushOptionsForAndroid.apiKey());
}

void ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(
    const QString& privateKey, ServerPushNotificationOptions* options) {
    const CustomPushOptionsForAndroid& old = options->m_customPushOptionsForAndroid;
    options->m_customPushOptionsForAndroid =
        CustomPushOptionsForAndroid(old.projectId(), old.applicationId(), old.apiKey(), old.privateKeyId(),
                                    privateKey, old.clientEmail(), old.tokenUri());
    options->m_isNull = false;
}

QByteArray ServerPushNotificationOptions::toByteArray() const {
    ArgList args;
    args.appendBool(m_isPushNotificationsEnabledForAndroid);
    args.appendBool(m_isPushNotificationsEnabledForIOS);
    args.appendBool(m_isUseCustomPushOptionsForAndroid);
    args.appendBool(m_isUseCustomPushOptionsForIOS);
    args.appendByteArray(m_customPushOptionsForAndroid.toByteArray());
    args.appendByteArray(m_customPushOptionsForIOS.toByteArray());
    return args.data();
}

ServerPushNotificationOptions ServerPushNotificationOptions::fromByteArray(const QByteArray& bytes) {
    ArgReader reader(bytes);
    const bool isEnabledForAndroid = reader.nextBool();
    // Older servers stored a single switch for both kinds of devices.
    if (!reader.hasError() && !reader.hasNext())
        return ServerPushNotificationOptions(isEnabledForAndroid, isEnabledForAndroid, false, false, {}, {});

    const bool isEnabledForIOS = reader.nextBool();
    const bool isCustomForAndroid = reader.nextBool();
    const bool isCustomForIOS = reader.nextBool();
    const QByteArray customForAndroid = reader.nextByteArray();
    const QByteArray customForIOS = reader.nextByteArray();
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return ServerPushNotificationOptions(isEnabledForAndroid, isEnabledForIOS, isCustomForAndroid,
                                         isCustomForIOS,
                                         CustomPushOptionsForAndroid::fromByteArray(customForAndroid),
                                         CustomPushOptionsForIOS::fromByteArray(customForIOS));
}

QString ServerPushNotificationOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_isPushNotificationsEnabledForAndroid", m_isPushNotificationsEnabledForAndroid)
        .append("m_isPushNotificationsEnabledForIOS", m_isPushNotificationsEnabledForIOS)
        .append("m_isUseCustomPushOptionsForAndroid", m_isUseCustomPushOptionsForAndroid)
        .append("m_isUseCustomPushOptionsForIOS", m_isUseCustomPushOptionsForIOS)
        .append("m_customPushOptionsForAndroid.toString()", m_customPushOptionsForAndroid)
        .append("m_customPushOptionsForIOS.toString()", m_customPushOptionsForIOS)
        .toString();
}
