#pragma once

#include "CustomPushOptionsForAndroid.h"
#include "CustomPushOptionsForIOS.h"
#include "FirebaseOptions.h"

// To which devices the server sends push notifications, and with whose credentials.
class ServerPushNotificationOptions {
public:
    ServerPushNotificationOptions() = default;
    ServerPushNotificationOptions(bool isPushNotificationsEnabledForAndroid,
                                  bool isPushNotificationsEnabledForIOS,
                                  bool isUseCustomPushOptionsForAndroid, bool isUseCustomPushOptionsForIOS,
                                  const CustomPushOptionsForAndroid& customPushOptionsForAndroid,
                                  const CustomPushOptionsForIOS& customPushOptionsForIOS);
    static const ServerPushNotificationOptions& defaultValue();

    bool isNull() const { return m_isNull; }
    bool isPushNotificationsEnabledForAndroid() const { return m_isPushNotificationsEnabledForAndroid; }
    bool isPushNotificationsEnabledForIOS() const { return m_isPushNotificationsEnabledForIOS; }
    bool isPushNotificationsEnabledForAndroidOrIOS() const;
    bool isUseCustomPushOptionsForAndroid() const { return m_isUseCustomPushOptionsForAndroid; }
    bool isUseCustomPushOptionsForIOS() const { return m_isUseCustomPushOptionsForIOS; }
    const CustomPushOptionsForAndroid& customPushOptionsForAndroid() const {
        return m_customPushOptionsForAndroid;
    }
    const CustomPushOptionsForIOS& customPushOptionsForIOS() const { return m_customPushOptionsForIOS; }

    FirebaseOptions toFirebaseOptions() const;

    // Clients never receive the private key: it is blanked on the way out and put back on the way in.
    static void setPrivateKeyInCustomPushOptionsForAndroid(const QString& privateKey,
                                                           ServerPushNotificationOptions* options);

    QByteArray toByteArray() const;
    static ServerPushNotificationOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

    bool operator==(const ServerPushNotificationOptions& other) const = default;

private:
    bool m_isNull = true;
    bool m_isPushNotificationsEnabledForAndroid = false;
    bool m_isPushNotificationsEnabledForIOS = false;
    bool m_isUseCustomPushOptionsForAndroid = false;
    bool m_isUseCustomPushOptionsForIOS = false;
    CustomPushOptionsForAndroid m_customPushOptionsForAndroid;
    CustomPushOptionsForIOS m_customPushOptionsForIOS;
};
