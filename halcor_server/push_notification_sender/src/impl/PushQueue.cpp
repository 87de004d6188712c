/*
 * Holds notifications until their service has time, and drops those that got too old. enqueue()
 * files them by kind; a turn then takes them one by one while the poster is not busy. New entries
 * and finished requests bring on a turn, and so does a timer, which is needed because text
 * messages become due by the mere passing of time.
 */
#include "PushQueue.h"

#include "PushRequestPoster.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace push_notification_sender_impl {

namespace {

constexpr int MaxRecipientsPerTurn = 100;
// Whoever writes without a pause to a large room is faster than its phones can be told.
constexpr qsizetype MaxWaitingOfKind = 100'000;
constexpr qint64 DueIntervalInMillis = 500;

std::chrono::nanoseconds ageOf(const PushQueue::Push& push) {
    return std::chrono::steady_clock::now() - push.createdAt;
}

// Whoever reads a message at once, on any device, needs no notification.
bool isDue(const PushQueue::Push& push) {
    const bool isTextMessage =
        push.kind == PushQueue::TextMessage || push.kind == PushQueue::TextMessageToMany;
    return !isTextMessage || ageOf(push) >= 5s;
}

// A service that comes back must not make phones ring for calls that are over.
bool isTooLate(const PushQueue::Push& push) {
    return ageOf(push) >= (push.kind == PushQueue::Call ? 30s : 5min);
}

} // namespace

PushQueue::PushQueue(PushRequestPoster* poster, QObject* parent) : QObject(parent), m_poster(poster) {
    connect(poster, &PushRequestPoster::requestFinished, this, &PushQueue::scheduleTurn);
    connect(&m_dueTimer, &GreenTimer::timeout, this, &PushQueue::scheduleTurn);
    connect(&m_nextTurn, &QTimer::timeout, this, &PushQueue::takeTurn);
    m_nextTurn.setSingleShot(true);
    m_dueTimer.start(DueIntervalInMillis);
}

void PushQueue::enqueue(const std::shared_ptr<const Push>& push, const PushRecipient& recipient) {
    QQueue<Item>& items = m_items[push->kind];
    if (items.size() >= MaxWaitingOfKind) {
        m_poster->failureLog().warning(
            u"Too many push notifications wait for their service; some are dropped."_s);
        // Only the head, which has waited longest of its kind, can make room: if even that is
        // still in time, the new one is dropped instead.
        if (!isTooLate(*items.head().push))
            return;
        items.dequeue();
    }
    items.enqueue({push, recipient});
    scheduleTurn();
}

void PushQueue::scheduleTurn() {
    if (!m_nextTurn.isActive())
        m_nextTurn.start();
}

void PushQueue::takeTurn() {
    // Outdated entries and vanished recipients post nothing and so never make the poster busy; the
    // count ends such a turn all the same.
    for (int count = 0; count < MaxRecipientsPerTurn; ++count) {
        QQueue<Item>* items = m_poster->isBusy() ? nullptr : nextItems();
        // Needs no new turn here: a finished request or the timer brings it.
        if (!items)
            return;
        send(items->dequeue());
    }
    scheduleTurn();
}

// Looks from Call onwards each time, and only at the heads. A text message 2 seconds old is not
// yet due and lets a nudge pass; at 5 seconds it goes first.
QQueue<PushQueue::Item>* PushQueue::nextItems() {
    const auto items = std::ranges::find_if(m_items, [](const QQueue<Item>& waiting) {
        return !waiting.isEmpty() && isDue(*waiting.head().push);
    });
    return items == m_items.end() ? nullptr : &*items;
}

// The entry holds only a weak pointer, so nothing is sent to a recipient that was destroyed while
// it waited.
void PushQueue::send(const Item& item) const {
    if (isTooLate(*item.push))
        m_poster->failureLog().warning(
            u"Push notifications are dropped because their service takes too long."_s);
    else if (const PushRecipient recipient = item.recipient.lock())
        item.push->send(*recipient);
}

} // namespace push_notification_sender_impl
