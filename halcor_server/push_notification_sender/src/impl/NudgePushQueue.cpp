/*
 * Spreads nudges over turns of the event loop. insert() queues one entry per recipient and starts
 * a single-shot timer without delay; sendSome() then sends up to 100 and starts the timer again as
 * long as some are left. With 250 waiting, the turns send 100, 100 and 50.
 */
#include "NudgePushQueue.h"

#include "PushNotificationClient.h"

using namespace Qt::StringLiterals;

namespace push_notification_sender_impl {

namespace {

constexpr int MaxNotificationsPerTurn = 100;
// A client may nudge faster than phones can be told. No more than this may be under way to a service either.
constexpr qsizetype MaxWaiting = 10'000;

} // namespace

NudgePushQueue::NudgePushQueue(PushNotificationClient* client, QObject* parent)
    : QObject(parent), m_client(client) {
    connect(&m_nextTurn, &QTimer::timeout, this, &NudgePushQueue::sendSome);
    m_nextTurn.setSingleShot(true);
}

void NudgePushQueue::insert(qint64 senderUserId, const QString& senderName, qint64 roomId,
                            const QList<PushDeliveryContext>& recipients) {
    for (const PushDeliveryContext& recipient : recipients) {
        // Entries are added one by one, so testing for equality is enough. Recipients beyond the
        // limit are dropped without a word; those already queued stay.
        if (m_nudges.size() == MaxWaiting)
            break;
        // Holds a copy of the recipient, so the caller's list may go.
        m_nudges.enqueue({senderUserId, senderName, roomId, recipient});
    }
    if (!m_nudges.isEmpty())
        m_nextTurn.start();
}

void NudgePushQueue::sendSome() {
    for (int count = 0; count < MaxNotificationsPerTurn && !m_nudges.isEmpty(); ++count) {
        const Nudge nudge = m_nudges.dequeue();
        m_client->send(NudgePushPayload(nudge.recipient.serverId, nudge.recipient.userId, nudge.senderName,
                                        nudge.senderName + " is nudging you"_L1, nudge.roomId,
                                        nudge.senderUserId),
                       nudge.recipient);
    }
    if (!m_nudges.isEmpty())
        m_nextTurn.start();
}

} // namespace push_notification_sender_impl
