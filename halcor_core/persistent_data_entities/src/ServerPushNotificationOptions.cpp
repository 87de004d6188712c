/*
 * Adds to the generated push settings their defaults, the derived Firebase options, the
 * replacement of the Android private key and a reader that takes two byte forms. The macro below
 * supplies the writing half alone, because fromByteArray() is written by hand.
 */
#include "ServerPushNotificationOptions.h"

DEFINE_SETTINGS_WRITER(ServerPushNotificationOptions)

const ServerPushNotificationOptions& ServerPushNotificationOptions::defaultValue() {
    static const ServerPushNotificationOptions options(true, true, false, false, {}, {});
    return options;
}

bool ServerPushNotificationOptions::isPushNotificationsEnabledForAndroidOrIOS() const {
    return m_isPushNotificationsEnabledForAndroid || m_isPushNotificationsEnabledForIOS;
}

FirebaseOptions ServerPushNotificationOptions::toFirebaseOptions() const {
    // Custom fields that are filled in but switched off are ignored, and the caller gets
    // default-made options.
    if (!m_isUseCustomPushOptionsForAndroid)
        return {};
    return FirebaseOptions(m_customPushOptionsForAndroid.projectId(),
                           m_customPushOptionsForAndroid.applicationId(),
                           m_customPushOptionsForAndroid.apiKey());
}

void ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(
    const QString& privateKey, ServerPushNotificationOptions* options) {
    // This refers to the member assigned below. That works because the new value is built
    // completely from the old parts before the assignment replaces them.
    const CustomPushOptionsForAndroid& old = options->m_customPushOptionsForAndroid;
    options->m_customPushOptionsForAndroid =
        CustomPushOptionsForAndroid(old.projectId(), old.applicationId(), old.apiKey(), old.privateKeyId(),
                                    privateKey, old.clientEmail(), old.tokenUri());
    options->m_isNull = false;
}

ServerPushNotificationOptions ServerPushNotificationOptions::fromByteArray(const QByteArray& bytes) {
    // Older servers stored a single switch for both kinds of devices.
    ArgList args;
    bool isEnabled = false;
    // The check for exactly one argument keeps six-field records out of this branch. A lone true
    // gives (true, true, false, false) with empty custom options; anything else goes on to the
    // ordinary reader.
    if (ArgList::fromByteArray(bytes, &args) && args.size() == 1 && args.getBool(0, &isEnabled))
        return ServerPushNotificationOptions(isEnabled, isEnabled, false, false, {}, {});
    return SettingsLayout::read<ServerPushNotificationOptions>(bytes);
}
