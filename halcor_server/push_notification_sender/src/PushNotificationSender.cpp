/*
 * Turns messages, nudges, calls and tests into push payloads. Each send method checks that pushes
 * are enabled, then enqueues a callback that builds and sends the payload for one recipient when
 * its turn comes. What the method reads itself is fixed at the time of the call; what the callback
 * reads is as new as the sending. Deletion events from the engine fill a cache of readers, so that
 * hasRead() can still answer for a message deleted while its pushes wait.
 */
#include "PushNotificationSender.h"

#include "Engine.h"
#include "PushNotificationClient.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "TextMessageEngineEvents.h"
#include "TextMessagePreview.h"
#include "User.h"
#include "UserEngine.h"

using namespace Qt::StringLiterals;
using namespace push_notification_sender_impl;

namespace {

// A service takes a while for all phones of a lively large room. What few people write doesn't wait for them.
constexpr qsizetype MaxRecipientsAhead = 100;

} // namespace

PushNotificationSender::PushNotificationSender(const PushServices& services, Engine* engine, QObject* parent)
    : QObject(parent), m_engine(engine), m_client(new PushNotificationClient(services, engine, this)) {
    connect(engine, &Engine::engineEvent, this, &PushNotificationSender::onEngineEvent);
}

void PushNotificationSender::sendTextMessagePushNotification(const TextMessage& textMessage,
                                                             const QList<PushRecipient>& recipients) {
    // Leaves before the name and the preview are worked out, which would be for nobody.
    if (recipients.isEmpty() || !isEnabled())
        return;
    const QString title = userNameOrUnknown(textMessage.userId());
    const QString body = TextMessagePreview::of(textMessage, m_engine);
    const qint64 roomId = textMessage.roomId();
    const qint64 textMessageId = textMessage.textMessageId();
    // Exactly 100 recipients still count as few; from 101 on, the message goes with those to many.
    const PushQueue::Kind kind =
        recipients.size() > MaxRecipientsAhead ? PushQueue::TextMessageToMany : PushQueue::TextMessage;
    // Title, body and ids are captured as copies, since the text message is only a reference and
    // may be gone when this runs. Whether the recipient has read it is asked here and not before,
    // so that reading during the wait prevents the push.
    m_client->enqueue(kind, recipients, [=, this](const PushDeliveryContext& recipient) {
        if (!hasRead(recipient.userId, textMessageId))
            m_client->send(
                TextMessagePushPayload(serverId(), recipient.userId, title, body, roomId, textMessageId),
                recipient);
    });
}

void PushNotificationSender::sendNudgePushNotification(qint64 senderUserId, qint64 roomId,
                                                       const QList<PushRecipient>& recipients) {
    if (!isEnabled())
        return;
    const QString senderName = userNameOrUnknown(senderUserId);
    const QString body = senderName + " is nudging you"_L1;
    m_client->enqueue(PushQueue::Nudge, recipients, [=, this](const PushDeliveryContext& recipient) {
        m_client->send(NudgePushPayload(serverId(), recipient.userId, senderName, body, roomId, senderUserId),
                       recipient);
    });
}

void PushNotificationSender::sendVoIpPushNotification(qint64 roomId, qint64 callerUserId,
                                                      const PushRecipient& recipient) {
    if (!isEnabled())
        return;
    m_client->enqueue(PushQueue::Call, {recipient}, [=, this](const PushDeliveryContext& callee) {
        // Looked up when the call's turn comes, unlike the sender of a nudge. An unknown caller
        // gives an empty name here, not "Unknown User".
        const User caller = m_engine->userEngine()->findUserByUserId(callerUserId);
        m_client->send(VoIpPushPayload(serverId(), callee.userId,
                                       caller.isNull() ? QString() : caller.displayName(), callerUserId,
                                       roomId),
                       callee);
    });
}

void PushNotificationSender::sendTestPushNotification(const PushRecipient& recipient) {
    if (!isEnabled())
        return;
    m_client->enqueue(PushQueue::Test, {recipient}, [this](const PushDeliveryContext& phone) {
        m_client->send(TestPushPayload(serverId(), phone.userId, u"Test"_s, u"Test Push Notification"_s),
                       phone);
    });
}

// Asked only when a push is requested. The callbacks don't ask again, so switching the option off
// doesn't hold back what is already enqueued.
bool PushNotificationSender::isEnabled() const {
    return m_engine->serverPropertyEngine()
        ->serverPushNotificationOptions()
        .isPushNotificationsEnabledForAndroidOrIOS();
}

QByteArray PushNotificationSender::serverId() const {
    return m_engine->serverPropertyEngine()->serverId();
}

QString PushNotificationSender::userNameOrUnknown(qint64 userId) const {
    const User user = m_engine->userEngine()->findUserByUserId(userId);
    return user.isNull() ? u"Unknown User"_s : user.displayName();
}

bool PushNotificationSender::hasRead(qint64 userId, qint64 textMessageId) const {
    // The cache comes first and decides alone when it has an entry. A message deleted before
    // anybody read it has an empty entry, so it counts as unread and its push still goes out. The
    // pointer belongs to the cache and must not be kept.
    if (const TextMessageReadTimestamps* readers = m_readersOfDeletedMessages.object(textMessageId))
        return readers->contains(userId);
    return m_engine->textMessageEngine()
        ->findTextMessageByTextMessageId(textMessageId)
        .properties()
        .textMessageReadTimestamps()
        .contains(userId);
}

void PushNotificationSender::onEngineEvent(const EngineEvent& event) {
    // The readers are copied to the heap because the cache takes ownership of what it is given.
    // Each entry costs 1, so it holds 1000 messages and then lets go of the one that was used
    // least recently.
    if (const auto* deleted = event.as<TextMessageDeletedEngineEvent>())
        m_readersOfDeletedMessages.insert(
            deleted->textMessage.textMessageId(),
            new TextMessageReadTimestamps(deleted->textMessage.properties().textMessageReadTimestamps()));
}
