#pragma once

#include "CustomPushOptionsForAndroid.h"
#include "CustomPushOptionsForIOS.h"
#include "FirebaseOptions.h"
#include "SettingsRecord.h"

// To which devices the server sends push notifications, and with whose credentials.
class ServerPushNotificationOptions {
    SETTINGS_RECORD(ServerPushNotificationOptions, (isPushNotificationsEnabledForAndroid, wire::Bool),
                    (isPushNotificationsEnabledForIOS, wire::Bool),
                    (isUseCustomPushOptionsForAndroid, wire::Bool),
                    (isUseCustomPushOptionsForIOS, wire::Bool),
                    (customPushOptionsForAndroid, wire::SelfEncoded<CustomPushOptionsForAndroid>),
                    (customPushOptionsForIOS, wire::SelfEncoded<CustomPushOptionsForIOS>))

public:
    static const ServerPushNotificationOptions& defaultValue();

    bool isPushNotificationsEnabledForAndroidOrIOS() const;
    FirebaseOptions toFirebaseOptions() const;

    // Clients never receive the private key: it is blanked on the way out and put back on the way in.
    static void setPrivateKeyInCustomPushOptionsForAndroid(const QString& privateKey,
                                                           ServerPushNotificationOptions* options);

    bool operator==(const ServerPushNotificationOptions& other) const = default;
};
