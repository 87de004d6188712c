#pragma once

#include <QObject>
#include <QQueue>
#include <QTimer>

#include <functional>

namespace push_notification_sender_impl {

// For notifications that are sent at once: those of a large room don't go out in one turn of the event loop.
class PushQueue : public QObject {
    Q_OBJECT

public:
    explicit PushQueue(QObject* parent);

    void enqueue(const std::function<void()>& send);

private:
    void sendSome();

    QQueue<std::function<void()>> m_waiting;
    QTimer m_nextTurn;
};

} // namespace push_notification_sender_impl
