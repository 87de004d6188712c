#pragma once

#include "PushDeliveryContext.h"
#include "PushServices.h"
#include "TextMessageReadTimestamps.h"

#include <QCache>
#include <QObject>

class Engine;
class EngineEvent;
class TextMessage;

namespace push_notification_sender_impl {
class PushNotificationClient;
} // namespace push_notification_sender_impl

// Wakes phones through the push services of their makers. Nobody waits for a push, and
// nobody learns what became of it: failures are logged. What still waits when the server stops is not sent.
class PushNotificationSender : public QObject {
    Q_OBJECT

public:
    PushNotificationSender(const PushServices& services, Engine* engine, QObject* parent);

    // Sent after five seconds, and only to those who have not read the message by then.
    void sendTextMessagePushNotification(const TextMessage& textMessage,
                                         const QList<PushRecipient>& recipients);
    void sendNudgePushNotification(qint64 senderUserId, qint64 roomId,
                                   const QList<PushRecipient>& recipients);
    void sendVoIpPushNotification(qint64 roomId, qint64 callerUserId, const PushRecipient& recipient);
    void sendTestPushNotification(const PushRecipient& recipient);

private:
    bool isEnabled() const;
    QByteArray serverId() const;
    QString userNameOrUnknown(qint64 userId) const;
    bool hasRead(qint64 userId, qint64 textMessageId) const;
    void onEngineEvent(const EngineEvent& event);

    Engine* const m_engine;
    push_notification_sender_impl::PushNotificationClient* const m_client;
    // Who has read a message before it was deleted doesn't hear of it either.
    QCache<qint64, TextMessageReadTimestamps> m_readersOfDeletedMessages{1000};
};
