#pragma once

#include "RoomMember.h"

#include <QSemaphore>
#include <QThread>

#include <atomic>
#include <vector>

// The members of one room, on a few threads.
class Audience {
public:
    // Creates the users and their room as the administrator.
    Audience(const HostPort& server, const QString& administratorName, const QString& password,
             int memberCount);
    ~Audience();

    // The first members say so many messages each; returns when every member has heard all of them.
    void talk(int speakerCount, int messageCount, int underWayCount);

private:
    void onDelivery();

    std::vector<std::unique_ptr<QThread>> m_threads;
    std::vector<RoomMember*> m_members;
    std::atomic<qint64> m_missingCount = 0;
    QSemaphore m_allDelivered;
};
