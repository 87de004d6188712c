#pragma once

#include "PushDeliveryContext.h"

#include <QObject>
#include <QQueue>
#include <QTimer>

namespace push_notification_sender_impl {

class PushNotificationClient;

// Nudges are sent at once, but those of a large room not in one turn of the event loop.
class NudgePushQueue : public QObject {
    Q_OBJECT

public:
    NudgePushQueue(PushNotificationClient* client, QObject* parent);

    void insert(qint64 senderUserId, const QString& senderName, qint64 roomId,
                const QList<PushDeliveryContext>& recipients);

private:
    struct Nudge {
        qint64 senderUserId;
        QString senderName;
        qint64 roomId;
        PushDeliveryContext recipient;
    };

    void sendSome();

    PushNotificationClient* const m_client;
    QQueue<Nudge> m_nudges;
    QTimer m_nextTurn;
};

} // namespace push_notification_sender_impl
