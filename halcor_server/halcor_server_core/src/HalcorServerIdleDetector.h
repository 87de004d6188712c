#pragma once

#include "GreenTimer.h"

class TcpConnectionPool;

// Ends the process when no client has been connected for a while.
class HalcorServerIdleDetector : public QObject {
    Q_OBJECT

public:
    HalcorServerIdleDetector(int idleTimeoutInSec, TcpConnectionPool* pool, QObject* parent);

private:
    void checkConnections();
    void onIdleTimeout();

    TcpConnectionPool* const m_pool;
    const int m_idleTimeoutInSec;
    GreenTimer m_timer;
};
