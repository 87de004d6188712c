#pragma once

#include "FlatSet.h"
#include "GreenTimer.h"

#include <QMap>

#include <tuple>

class HalcorServer;
class TextMessage;

namespace halcor_server_core_impl {

// Tells the members of a room that a message has changed. A message carries the times of all who have read
// it, so an announcement that 5,000 people read would reach each of them 5,000 times, ever longer, and so
// would a year of announcements when somebody new reads them. The more a room's members were sent, the later
// they hear who has read or reacted next. Reactions don't wait for readers, of whom a lively room never runs
// out, and recent messages not for old ones, of which somebody reads thousands after a holiday.
class TextMessageChangedEventSender : public QObject {
    Q_OBJECT

public:
    TextMessageChangedEventSender(HalcorServer* server, QObject* parent);

    void send(const TextMessage& textMessage, const TextMessage& oldTextMessage);

private:
    struct Pause {
        qint64 sentSize = 0;                    // that the pause still has to make up for
        FlatSet<qint64> observedTextMessageIds; // whose new readers or reactions wait
        qint64 lastTextMessageId = 0;           // of them that was sent
    };

    void sendToRoom(const TextMessage& textMessage, Pause* pause) const;
    void sendNextObserved(Pause* pause) const;
    void onService();

    HalcorServer* const m_server;
    QMap<std::tuple<qint64, bool, bool>, Pause> m_pauses; // by room, reaction and recent message
    GreenTimer m_timer;
};

} // namespace halcor_server_core_impl
