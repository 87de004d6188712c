/*
 * Puts together the parts for both services and leads notifications through them. enqueue() sorts
 * recipients by client type into the queue of APNs or FCM; when a recipient's turn comes, the
 * queue calls the given function, which calls send(), and route() picks the client. Each service
 * has a queue and a poster of its own, so a slow one does not hold up the other.
 */
#include "PushNotificationClient.h"

#include "Engine.h"
#include "PushRequestPoster.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"

namespace push_notification_sender_impl {

// Members are initialized in the order of their declaration in the class: the token manager and
// the posters must stay ahead of the queues and clients that get pointers to them.
PushNotificationClient::PushNotificationClient(const PushServices& services, Engine* engine, QObject* parent)
    : QObject(parent),
      m_engine(engine),
      m_pushTokenManager(new PushTokenManager(services.pushTokenServerUrl, engine, this)),
      m_firebaseProjectId(services.firebaseProjectId),
      m_apnsPoster(new PushRequestPoster(this)),
      m_fcmPoster(new PushRequestPoster(this)),
      m_apnsQueue(new PushQueue(m_apnsPoster, this)),
      m_fcmQueue(new PushQueue(m_fcmPoster, this)),
      m_apnsClient(services, m_pushTokenManager->apnsPushToken(), m_apnsPoster),
      m_fcmClient(services.fcmUrl, m_pushTokenManager->fcmPushToken(), m_fcmPoster) {}

void PushNotificationClient::enqueue(
    PushQueue::Kind kind, const QList<PushRecipient>& recipients,
    const std::function<void(const PushDeliveryContext& recipient)>& function) {
    // Shared by all recipients, so their age counts from the same moment.
    const auto push = std::make_shared<const PushQueue::Push>(PushQueue::Push{kind, function});
    for (const PushRecipient& recipient : recipients) {
        if (recipient->clientType == ClientType::iOS)
            m_apnsQueue->enqueue(push, recipient);
        if (recipient->clientType == ClientType::Android)
            m_fcmQueue->enqueue(push, recipient);
    }
}

template <class Payload>
void PushNotificationClient::route(const Payload& payload, const PushDeliveryContext& context) const {
    // Read at sending time, so a change of the options also reaches notifications that already
    // wait.
    const ServerPushNotificationOptions options =
        m_engine->serverPropertyEngine()->serverPushNotificationOptions();
    if (context.clientType == ClientType::iOS && options.isPushNotificationsEnabledForIOS())
        m_apnsClient.send(payload, context);
    if (context.clientType == ClientType::Android && options.isPushNotificationsEnabledForAndroid())
        m_fcmClient.send(payload, context,
                         options.isUseCustomPushOptionsForAndroid()
                             ? options.customPushOptionsForAndroid().projectId()
                             : m_firebaseProjectId);
}

// The template is defined here but called from inline functions in the header, so each payload
// type needs such a line, or linking fails.
template void PushNotificationClient::route(const VisiblePushPayload&, const PushDeliveryContext&) const;
template void PushNotificationClient::route(const VoIpPushPayload&, const PushDeliveryContext&) const;

} // namespace push_notification_sender_impl
