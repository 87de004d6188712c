#pragma once

#include <QUrl>

// The push services of other companies, and how they know the client programs.
struct PushServices {
    QUrl productionApnsUrl = QUrl(QStringLiteral("https://api.push.apple.com"));
    QUrl developmentApnsUrl = QUrl(QStringLiteral("https://api.sandbox.push.apple.com"));
    QUrl fcmUrl = QUrl(QStringLiteral("https://fcm.googleapis.com"));
    // Hands out the access tokens for both. Nobody runs one yet.
    QUrl pushTokenServerUrl = {};

    QString iosApplicationId = QStringLiteral("com.halcor.messenger");
    QString firebaseProjectId = QStringLiteral("halcor-messenger");
};
