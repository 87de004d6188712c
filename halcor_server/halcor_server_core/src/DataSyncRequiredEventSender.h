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

private:
    void onService();

    HalcorServer* const m_server;
    FlatSet<qint64> m_pendingUserIds;
    GreenTimer m_timer;
};
