#pragma once

#include "CurrentPushToken.h"
#include "GreenTimer.h"

#include <QPointer>
#include <QUrl>

class CustomPushOptionsForAndroid;
class Engine;
class FcmPushTokenFetcher;

namespace push_notification_sender_impl {

class PushTokensFetcher;

// Renews the access tokens that the push services ask for in time. Those of the organisation's
// own Firebase account come from there, all others from the push-token service.
class PushTokenManager : public QObject {
    Q_OBJECT

public:
    PushTokenManager(const QUrl& pushTokenServerUrl, Engine* engine, QObject* parent);

    CurrentPushToken* apnsPushToken() { return &m_apnsPushToken; }
    CurrentPushToken* fcmPushToken() { return &m_fcmPushToken; }

private:
    void onPushNotificationOptionsChanged();
    void adjustServiceTimer();
    void service();
    void startPushTokensFetcher(bool isFcmPushTokenWanted);
    void startFcmPushTokenFetcher(const CustomPushOptionsForAndroid& options);

    const QUrl m_pushTokenServerUrl;
    Engine* const m_engine;
    GreenTimer m_serviceTimer;
    CurrentPushToken m_apnsPushToken{"APNs"};
    CurrentPushToken m_fcmPushToken{"FCM"};
    QPointer<PushTokensFetcher> m_pushTokensFetcher;
    QPointer<FcmPushTokenFetcher> m_fcmPushTokenFetcher;
};

} // namespace push_notification_sender_impl
