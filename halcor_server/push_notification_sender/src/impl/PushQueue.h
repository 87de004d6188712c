#pragma once

#include "GreenTimer.h"
#include "PushDeliveryContext.h"

#include <QQueue>
#include <QTimer>

#include <array>
#include <chrono>
#include <functional>

namespace push_notification_sender_impl {

class PushRequestPoster;

// What waits for one push service. Qt gets few requests at a time: its own time for them grows with the
// square of their number, and they time out while they wait there.
class PushQueue : public QObject {
    Q_OBJECT

public:
    // In the order in which they have their turns. Each has room of its own, so that nobody's nudges keep out
    // anything else.
    enum Kind { Call, TextMessage, Nudge, Test, TextMessageToMany, KindCount };

    // One for all its recipients.
    struct Push {
        Kind kind;
        // Called when a recipient has its turn.
        std::function<void(const PushDeliveryContext& recipient)> send;
        std::chrono::steady_clock::time_point createdAt = std::chrono::steady_clock::now();
    };

    PushQueue(PushRequestPoster* poster, QObject* parent);

    void enqueue(const std::shared_ptr<const Push>& push, const PushRecipient& recipient);

private:
    struct Item {
        std::shared_ptr<const Push> push;
        std::weak_ptr<const PushDeliveryContext> recipient;
    };

    void scheduleTurn();
    void takeTurn();
    QQueue<Item>* nextItems();
    void send(const Item& item) const;

    PushRequestPoster* const m_poster;
    std::array<QQueue<Item>, KindCount> m_items;
    QTimer m_nextTurn;
    GreenTimer m_dueTimer;
};

} // namespace push_notification_sender_impl
