#pragma once

#include "ClientThreads.h"
#include "RoomMember.h"

#include <QSemaphore>

#include <atomic>
#include <vector>

// The members of one room, on a few threads.
class Audience {
public:
    // Creates the users and their room as the administrator.
    Audience(const HostPort& server, const QString& userNamePrefix, int memberCount);

    // The first members say so many messages each, as people who talk with each other do: the next one when
    // all have heard one more. Returns when every member has heard all of them.
    void talk(int speakerCount, int messageCount, int underWayCount);
    // The first member does; returns when every member knows.
    void showPresence(const PresenceStatus& status);

private:
    using EventType = client_server_protocol::NetworkMessageType::Value;

    void sayNext();
    void expect(EventType type, qint64 count);
    void onDelivery(EventType type);

    std::vector<RoomMember*> m_members;
    std::atomic<EventType> m_expectedType = EventType::TextMessageCreatedEvent;
    std::atomic<qint64> m_missingCount = 0;
    int m_speakerCount = 0;
    std::atomic<int> m_unsaidCount = 0;
    QSemaphore m_allDelivered;
    ClientThreads m_threads; // ends before what its members tell
};
