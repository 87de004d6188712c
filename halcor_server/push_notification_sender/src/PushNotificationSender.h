#pragma once

#include "PushDeliveryContext.h"
#include "PushServices.h"

#include <QObject>

class Engine;
class TextMessage;

namespace push_notification_sender_impl {
class PushNotificationClient;
class PushQueue;
class TextMessagePushQueue;
} // namespace push_notification_sender_impl

// Wakes phones through the push services of their makers. Nobody waits for a push, and
// nobody learns what became of it: failures are logged.
class PushNotificationSender : public QObject {
    Q_OBJECT

public:
    PushNotificationSender(const PushServices& services, Engine* engine, QObject* parent);

    // Sent after five seconds, and only to those who have not read the message by then.
    void sendTextMessagePushNotification(const TextMessage& textMessage,
                                         const QList<PushDeliveryContext>& contexts);
    void sendNudgePushNotification(qint64 senderUserId, qint64 roomId,
                                   const QList<PushDeliveryContext>& contexts);
    void sendVoIpPushNotification(qint64 roomId, qint64 callerUserId, const PushDeliveryContext& context);
    void sendTestPushNotification(const PushDeliveryContext& context);

private:
    bool isEnabled() const;
    QString userNameOrUnknown(qint64 userId) const;

    Engine* const m_engine;
    push_notification_sender_impl::PushNotificationClient* const m_client;
    // One for each kind, so that nobody's nudges hold up a call.
    push_notification_sender_impl::PushQueue* const m_nudgePushQueue;
    push_notification_sender_impl::PushQueue* const m_voIpPushQueue;
    push_notification_sender_impl::PushQueue* const m_testPushQueue;
    push_notification_sender_impl::TextMessagePushQueue* const m_textMessagePushQueue;
};
