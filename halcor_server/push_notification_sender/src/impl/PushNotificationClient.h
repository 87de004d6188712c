#pragma once

#include "ApnsClient.h"
#include "FcmClient.h"
#include "PushQueue.h"
#include "PushTokenManager.h"

class Engine;

namespace push_notification_sender_impl {

// Sends each notification through the service that reaches the session's kind of phone, as far
// as the server's options allow it now.
class PushNotificationClient : public QObject {
    Q_OBJECT

public:
    PushNotificationClient(const PushServices& services, Engine* engine, QObject* parent);

    // The function is called for each recipient as soon as that one's service has time; it calls send().
    void enqueue(PushQueue::Kind kind, const QList<PushRecipient>& recipients,
                 const std::function<void(const PushDeliveryContext& recipient)>& function);

    void send(const VisiblePushPayload& payload, const PushDeliveryContext& context) {
        route(payload, context);
    }
    void send(const VoIpPushPayload& payload, const PushDeliveryContext& context) { route(payload, context); }

private:
    template <class Payload>
    void route(const Payload& payload, const PushDeliveryContext& context) const;

    Engine* const m_engine;
    PushTokenManager* const m_pushTokenManager;
    const QString m_firebaseProjectId;
    PushRequestPoster* const m_apnsPoster;
    PushRequestPoster* const m_fcmPoster;
    PushQueue* const m_apnsQueue;
    PushQueue* const m_fcmQueue;
    const ApnsClient m_apnsClient;
    const FcmClient m_fcmClient;
};

} // namespace push_notification_sender_impl
