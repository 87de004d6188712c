#pragma once

#include "GreenTimer.h"
#include "PushDeliveryContext.h"
#include "PushFailureLog.h"

#include <QDeadlineTimer>
#include <QMap>
#include <QTimer>

class Engine;
class EngineEvent;
class TextMessage;

namespace push_notification_sender_impl {

class PushNotificationClient;

// Holds the notifications of text messages back for five seconds: whoever reads a message by
// then, on any device, needs none. What still waits when the server stops is not sent.
class TextMessagePushQueue : public QObject {
    Q_OBJECT

public:
    TextMessagePushQueue(Engine* engine, PushNotificationClient* client, QObject* parent);

    void insert(const TextMessage& textMessage, const QString& title, const QString& body,
                const QList<PushDeliveryContext>& recipients);

private:
    struct Item {
        QDeadlineTimer dueTime;
        qint64 roomId;
        QString title;
        QString body;
        QList<PushDeliveryContext> recipients;
    };

    void sendPendingNotifications();
    void sendToNextRecipient();
    void onEngineEvent(const EngineEvent& event);
    void withdrawFromReaders(const TextMessage& textMessage);

    PushNotificationClient* const m_client;
    // Newer messages have higher ids, so the first item is always the first due.
    QMap<qint64, Item> m_itemsByTextMessageId;
    qsizetype m_recipientCount = 0; // of all items
    PushFailureLog m_failureLog;
    GreenTimer m_timer;
    QTimer m_nextTurn;
};

} // namespace push_notification_sender_impl
