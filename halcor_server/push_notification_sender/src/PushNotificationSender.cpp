#include "PushNotificationSender.h"

#include "Engine.h"
#include "PushNotificationClient.h"
#include "PushQueue.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "TextMessage.h"
#include "TextMessagePreview.h"
#include "TextMessagePushQueue.h"
#include "User.h"
#include "UserEngine.h"

using namespace Qt::StringLiterals;
using namespace push_notification_sender_impl;

PushNotificationSender::PushNotificationSender(const PushServices& services, Engine* engine, QObject* parent)
    : QObject(parent),
      m_engine(engine),
      m_client(new PushNotificationClient(services, engine, this)),
      m_nudgePushQueue(new PushQueue(this)),
      m_voIpPushQueue(new PushQueue(this)),
      m_testPushQueue(new PushQueue(this)),
      m_textMessagePushQueue(new TextMessagePushQueue(engine, m_client, this)) {}

void PushNotificationSender::sendTextMessagePushNotification(const TextMessage& textMessage,
                                                             const QList<PushDeliveryContext>& contexts) {
    if (!contexts.isEmpty() && isEnabled())
        m_textMessagePushQueue->insert(textMessage, userNameOrUnknown(textMessage.userId()),
                                       TextMessagePreview::of(textMessage, m_engine), contexts);
}

void PushNotificationSender::sendNudgePushNotification(qint64 senderUserId, qint64 roomId,
                                                       const QList<PushDeliveryContext>& contexts) {
    if (!isEnabled())
        return;
    const QString senderName = userNameOrUnknown(senderUserId);
    for (const PushDeliveryContext& context : contexts) {
        m_nudgePushQueue->enqueue([=, this] {
            m_client->send(NudgePushPayload(context.serverId, context.userId, senderName,
                                            senderName + " is nudging you"_L1, roomId, senderUserId),
                           context);
        });
    }
}

void PushNotificationSender::sendVoIpPushNotification(qint64 roomId, qint64 callerUserId,
                                                      const PushDeliveryContext& context) {
    if (!isEnabled())
        return;
    m_voIpPushQueue->enqueue([=, this] {
        const User caller = m_engine->userEngine()->findUserByUserId(callerUserId);
        m_client->send(VoIpPushPayload(context.serverId, context.userId,
                                       caller.isNull() ? QString() : caller.displayName(), callerUserId,
                                       roomId),
                       context);
    });
}

void PushNotificationSender::sendTestPushNotification(const PushDeliveryContext& context) {
    if (!isEnabled())
        return;
    m_testPushQueue->enqueue([=, this] {
        m_client->send(
            TestPushPayload(context.serverId, context.userId, u"Test"_s, u"Test Push Notification"_s),
            context);
    });
}

bool PushNotificationSender::isEnabled() const {
    return m_engine->serverPropertyEngine()
        ->serverPushNotificationOptions()
        .isPushNotificationsEnabledForAndroidOrIOS();
}

QString PushNotificationSender::userNameOrUnknown(qint64 userId) const {
    const User user = m_engine->userEngine()->findUserByUserId(userId);
    return user.isNull() ? u"Unknown User"_s : user.displayName();
}
