#pragma once

#include "FlatSet.h"
#include "GreenTimer.h"

class HalcorServer;

// Asks the clients of users to synchronise their data. It waits for a short pause, so that
// a burst of changes costs each client one synchronisation.
class DataSyncRequiredEventSender : public QObject {
    Q_OBJECT

public:
    DataSyncRequiredEventSender(HalcorServer* server, QObject* parent);

    void sendToUsers(const FlatSet<qint64>& userIds);
    // Whoever they are when the pause is over: to find them for each of somebody's thousand new rooms would
    // keep everybody waiting.
    void sendToMembersOfMutualRooms(qint64 userId);

private:
    void onService();

    HalcorServer* const m_server;
    FlatSet<qint64> m_pendingUserIds;
    FlatSet<qint64> m_latestUserIds; // of the pending ones
    FlatSet<qint64> m_userIdsWithChangedRooms;
    GreenTimer m_timer;
};
