#include "PushNotificationSender.h"

PushNotificationSender::PushNotificationSender(const PushServices&, Engine*, QObject* parent)
    : QObject(parent) {}

void PushNotificationSender::sendTextMessagePushNotification(const TextMessage&,
                                                             const QList<PushDeliveryContext>&) {}

void PushNotificationSender::sendNudgePushNotification(qint64, qint64, const PushDeliveryContext&) {}

void PushNotificationSender::sendVoIpPushNotification(qint64, qint64, const PushDeliveryContext&) {}

void PushNotificationSender::sendTestPushNotification(const PushDeliveryContext&) {}
