#include "TextMessagePushQueue.h"

#include "Engine.h"
#include "PushNotificationClient.h"
#include "TextMessageEngineEvents.h"

using namespace Qt::StringLiterals;

namespace {

constexpr qint64 DelayInMillis = 5000;
constexpr qint64 CheckIntervalInMillis = 500;
// A large room would hold up everything else for a fifth of a second.
constexpr int MaxNotificationsPerTurn = 100;
// Whoever writes without a pause to a large room is faster than its phones can be told.
constexpr qsizetype MaxWaitingNotifications = 100'000;

} // namespace

namespace push_notification_sender_impl {

TextMessagePushQueue::TextMessagePushQueue(Engine* engine, PushNotificationClient* client, QObject* parent)
    : QObject(parent), m_client(client) {
    connect(engine, &Engine::engineEvent, this, &TextMessagePushQueue::onEngineEvent);
    connect(&m_timer, &GreenTimer::timeout, this, &TextMessagePushQueue::sendPendingNotifications);
    connect(&m_nextTurn, &QTimer::timeout, this, &TextMessagePushQueue::sendPendingNotifications);
    m_nextTurn.setSingleShot(true);
    m_timer.start(CheckIntervalInMillis);
}

void TextMessagePushQueue::insert(const TextMessage& textMessage, const QString& title, const QString& body,
                                  const QList<PushDeliveryContext>& recipients) {
    if (recipients.isEmpty())
        return;
    if (m_recipientCount >= MaxWaitingNotifications) {
        m_failureLog.warning(u"Too many push notifications wait for their time; new ones are dropped."_s);
        return;
    }
    m_recipientCount += recipients.size();
    m_itemsByTextMessageId.insert(
        textMessage.textMessageId(),
        Item{QDeadlineTimer(DelayInMillis), textMessage.roomId(), title, body, recipients});
}

void TextMessagePushQueue::sendPendingNotifications() {
    for (int count = 0; count < MaxNotificationsPerTurn; ++count) {
        if (m_itemsByTextMessageId.isEmpty() || !m_itemsByTextMessageId.first().dueTime.hasExpired())
            return;
        sendToNextRecipient();
    }
    m_nextTurn.start();
}

void TextMessagePushQueue::sendToNextRecipient() {
    const auto item = m_itemsByTextMessageId.begin();
    const PushDeliveryContext recipient = item->recipients.takeFirst();
    --m_recipientCount;
    m_client->send(TextMessagePushPayload(recipient.serverId, recipient.userId, item->title, item->body,
                                          item->roomId, item.key()),
                   recipient);
    if (item->recipients.isEmpty())
        m_itemsByTextMessageId.erase(item);
}

void TextMessagePushQueue::onEngineEvent(const EngineEvent& event) {
    if (const auto* updated = event.as<TextMessagesUpdatedEngineEvent>()) {
        for (const TextMessage& textMessage : updated->textMessages)
            withdrawFromReaders(textMessage);
    }
}

void TextMessagePushQueue::withdrawFromReaders(const TextMessage& textMessage) {
    const auto item = m_itemsByTextMessageId.find(textMessage.textMessageId());
    if (item == m_itemsByTextMessageId.end())
        return;
    const TextMessageReadTimestamps& readTimestamps = textMessage.properties().textMessageReadTimestamps();
    m_recipientCount -= item->recipients.removeIf([&readTimestamps](const PushDeliveryContext& recipient) {
        return readTimestamps.contains(recipient.userId);
    });
    if (item->recipients.isEmpty())
        m_itemsByTextMessageId.erase(item);
}

} // namespace push_notification_sender_impl
