#pragma once

#include "GreenTimer.h"

#include <QDeadlineTimer>
#include <QHash>

class HalcorServer;
class TextMessage;

namespace halcor_server_core_impl {

// Tells the members of a room that a message has changed. A message carries the times of all who have read
// it, so an announcement that 5,000 people read would reach each of them 5,000 times, ever longer. The more
// have read a message, the less often the others hear who is next.
class TextMessageChangedEventSender : public QObject {
    Q_OBJECT

public:
    TextMessageChangedEventSender(HalcorServer* server, QObject* parent);

    void send(const TextMessage& textMessage, const TextMessage& oldTextMessage);

private:
    struct Pause {
        QDeadlineTimer end;
        bool hasNewReadTimes = false;
    };

    void sendToRoom(const TextMessage& textMessage);
    void onService();

    HalcorServer* const m_server;
    QHash<qint64, Pause> m_pauses; // by message
    GreenTimer m_timer;
};

} // namespace halcor_server_core_impl
