#pragma once

#include "GreenTimer.h"

class HalcorServer;

namespace halcor_server_core_impl {

// Ends connections while all clients together make the server keep too much in memory: the largest of whoever
// holds most. Being slow is no reason, for honest lines are.
class ClientMemoryGuard : public QObject {
public:
    ClientMemoryGuard(HalcorServer* server, qint64 maxSize);

    static qint64 quarterOfTheMachine();

private:
    void check();
    void freeMemory(qint64 size);

    HalcorServer* const m_server;
    const qint64 m_maxSize;
    GreenTimer m_timer;
};

} // namespace halcor_server_core_impl
