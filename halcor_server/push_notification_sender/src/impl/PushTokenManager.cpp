#include "PushTokenManager.h"

#include "Engine.h"
#include "FcmPushTokenFetcher.h"
#include "PushTokensFetcher.h"
#include "ServerPropertyEngine.h"
#include "ServerPropertyWatcher.h"
#include "ServerPushNotificationOptions.h"

namespace push_notification_sender_impl {

PushTokenManager::PushTokenManager(const QUrl& pushTokenServerUrl, Engine* engine, QObject* parent)
    : QObject(parent), m_pushTokenServerUrl(pushTokenServerUrl), m_engine(engine) {
    if (pushTokenServerUrl.isEmpty())
        qInfo()
            << "There is no push-token service: only Android phones get push notifications, and only with "
               "the organisation's own Firebase account.";
    connect(&m_serviceTimer, &GreenTimer::timeout, this, &PushTokenManager::service);
    auto* watcher =
        new ServerPropertyWatcher(ServerPropertyType::ServerPushNotificationOptions, engine, this);
    connect(watcher, &ServerPropertyWatcher::serverPropertyChanged, this,
            &PushTokenManager::onPushNotificationOptionsChanged);
    adjustServiceTimer();
}

void PushTokenManager::onPushNotificationOptionsChanged() {
    qDebug() << m_engine->serverPropertyEngine()->serverPushNotificationOptions().toString();
    // They may belong to another account now, and so may the answers still to come.
    delete m_pushTokensFetcher;
    delete m_fcmPushTokenFetcher;
    m_apnsPushToken.clear();
    m_fcmPushToken.clear();
    adjustServiceTimer();
}

void PushTokenManager::adjustServiceTimer() {
    if (m_engine->serverPropertyEngine()
            ->serverPushNotificationOptions()
            .isPushNotificationsEnabledForAndroidOrIOS()) {
        m_serviceTimer.start(60'000);
        GreenTimer::singleShot(0, this, &PushTokenManager::service);
        qDebug() << "Push notifications ENABLED for Android and/or for IOS.";
    } else {
        m_serviceTimer.stop();
        qDebug() << "Push notifications DISABLED for both Android and IOS.";
    }
}

void PushTokenManager::service() {
    const ServerPushNotificationOptions options =
        m_engine->serverPropertyEngine()->serverPushNotificationOptions();
    const bool isApnsDue = options.isPushNotificationsEnabledForIOS() && m_apnsPushToken.isTimeToRefresh();
    const bool isFcmDue = options.isPushNotificationsEnabledForAndroid() && m_fcmPushToken.isTimeToRefresh();
    const bool isFcmCustom = options.isUseCustomPushOptionsForAndroid();
    if (isFcmDue && isFcmCustom && !m_fcmPushTokenFetcher)
        startFcmPushTokenFetcher(options.customPushOptionsForAndroid());
    if (!m_pushTokenServerUrl.isEmpty() && !m_pushTokensFetcher && (isApnsDue || (isFcmDue && !isFcmCustom)))
        startPushTokensFetcher(!isFcmCustom);
}

void PushTokenManager::startPushTokensFetcher(bool isFcmPushTokenWanted) {
    m_pushTokensFetcher = new PushTokensFetcher(this);
    connect(m_pushTokensFetcher, &PushTokensFetcher::done, this,
            [this, isFcmPushTokenWanted](const PushTokens& pushTokens) {
                qDebug() << pushTokens.toString();
                m_apnsPushToken.renew(pushTokens.apnsPushToken());
                if (isFcmPushTokenWanted)
                    m_fcmPushToken.renew(pushTokens.fcmPushToken());
            });
    m_pushTokensFetcher->startAndDeleteLater(m_pushTokenServerUrl);
}

void PushTokenManager::startFcmPushTokenFetcher(const CustomPushOptionsForAndroid& options) {
    const FirebaseCredentials credentials{options.privateKeyId(), options.privateKey(), options.clientEmail(),
                                          QUrl(options.tokenUri())};
    m_fcmPushTokenFetcher = new FcmPushTokenFetcher(credentials, this);
    connect(m_fcmPushTokenFetcher, &FcmPushTokenFetcher::done, this, [this](const PushToken& pushToken) {
        qDebug() << pushToken.toString();
        m_fcmPushToken.renew(pushToken);
    });
    m_fcmPushTokenFetcher->startAndDeleteLater();
}

} // namespace push_notification_sender_impl
